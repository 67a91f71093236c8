import { idOf } from '../../../local-service/demo'
import { connected, settled } from '../connected'
import { expect, test } from '../fixtures'
import { askForHelp, take } from '../requestSteps'

test('a friend’s invitation to help leads to the request', async ({ openAs, service }) => {
  const igor = await openAs('igor', '/friends')
  await connected(service, 'igor')
  const requestId = await askForHelp(service, 'anna')
  const invitation = { friendIds: [idOf('igor')], message: 'Ты рядом, поможем вместе?' }
  await take(service, 'anna', `/help-requests/${requestId}/share`, invitation)

  await igor.getByRole('link', { name: 'Непрочитанных сообщений: 1 Чаты' }).click()
  await igor.getByRole('link', { name: 'Вас приглашают помочь 1' }).click()
  await expect(igor.getByRole('tab', { name: 'Приглашения 1' })).toHaveAttribute('aria-selected', 'true')
  await expect(igor.getByRole('tabpanel')).toContainText('Ты рядом, поможем вместе?')
  await igor.getByRole('button', { name: 'Принять' }).click()
  await expect(igor).toHaveURL(`/responses/${requestId}`)

  await igor.goBack()
  await igor.getByRole('tab', { name: 'Приглашения' }).click()
  await expect(igor.getByRole('link', { name: 'Перейти к заявке' })).toBeVisible()
  await expect(igor.getByText('Отклик отправляется на странице заявки')).toBeVisible()
  await igor.getByRole('button', { name: 'Очистить все приглашения' }).click()
  await igor.getByRole('button', { name: 'Удалить все' }).click()
  await expect(igor.getByRole('tabpanel')).toContainText('Нет приглашений')
})

test('chats are found by their words, and stay while the service fails', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/500/)
  await service.reset('demo')
  const anna = await openAs('anna', '/messages')
  const chat = anna.getByRole('link', { name: 'Открыть чат с пользователем Ольга Литвин' })
  const search = anna.getByRole('searchbox', { name: 'Поиск по чатам...' })

  await search.fill('шиномонтаж на луне')
  await anna.getByRole('button', { name: 'Сбросить поиск' }).click()
  await expect(search).toHaveValue('')
  const path = '/api/v1/chats/direct'
  await settled(service, path)
  const endFault = await service.fault({ path, status: 500, times: 0 })
  await anna.getByRole('button', { name: 'Обновить список чатов' }).click()
  const failure = anna.getByRole('group').filter({ hasText: 'Не удалось обновить список чатов' })
  await expect(failure).toBeVisible()
  await expect(chat).toBeVisible()

  await endFault()
  await anna.getByRole('button', { name: 'Повторить' }).click()
  await expect(failure).toBeHidden()
  await search.fill('ольга')
  await chat.click()
  await expect(anna).toHaveURL(/\/direct-chat\//)
})
