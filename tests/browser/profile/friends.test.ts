import type { Page } from '@playwright/test'
import { idOf } from '../../../local-service/demo'
import { chatOf } from '../chat/chatSteps'
import { expect, test } from '../fixtures'
import { take } from '../requestSteps'

const rowOf = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name })

test('two people become friends and part again, and neither has to reload', async ({
  allowErrors,
  openAs,
  service,
}) => {
  allowErrors(/ERR_NETWORK|ERR_INVALID_HTTP_RESPONSE|404/)
  const anna = await openAs('anna', '/friends')
  const pavel = await openAs('pavel', '/friends', { asksOften: true })
  const nobody = pavel.getByRole('heading', { name: 'Пока нет друзей' })
  await expect(nobody).toBeVisible()

  await anna.getByRole('button', { name: 'Добавить друга' }).click()
  await anna.getByRole('searchbox', { name: /по имени или телефону/ }).fill('пав')
  await anna.getByRole('button', { name: 'Добавить в друзья: Павел Жуков' }).click()
  await expect(rowOf(anna, 'Павел Жуков')).toContainText('Отправлено')
  await pavel.getByRole('button', { name: 'Заявки в друзья' }).click()
  await pavel.getByRole('button', { name: 'Принять заявку от пользователя Анна Соколова' }).click()
  await expect(rowOf(pavel, 'Анна Соколова')).toBeVisible()
  await expect(rowOf(anna, 'Павел Жуков').last()).toContainText('Друзья')
  await anna.keyboard.press('Escape')

  await test.step('the reply to the removal is lost, and the second press ends it', async () => {
    await anna.getByRole('button', { name: 'Открыть действия с пользователем Павел Жуков' }).click()
    await anna.getByRole('menuitem', { name: 'Удалить из друзей' }).click()
    const remove = anna.getByRole('button', { name: 'Удалить из друзей' })
    const mend = await service.fault({
      method: 'DELETE',
      path: '/api/v1/friends/*',
      run: true,
      cut: true,
      times: 9,
    })
    await remove.click()
    await expect(anna.getByRole('alert')).toContainText('Не удалось удалить')
    await mend()
    await remove.click()
    await expect(anna.getByRole('dialog')).toBeHidden()
  })
  await expect(rowOf(anna, 'Павел Жуков')).toBeHidden()
  await expect(nobody).toBeVisible()
})

test('whoever has been blocked sees the chat close and the helper go, until they are forgiven', async ({
  allowErrors,
  openAs,
  service,
}) => {
  allowErrors(/403/)
  await service.reset('demo')
  const open = (path: string) => openAs('anna', path, { asksOften: true })
  const chat = await open(`/direct-chat/${await chatOf(service, 'anna', 'igor')}`)
  const [map, friends] = [await open('/map'), await open('/friends')]
  const message = chat.getByRole('textbox', { name: 'Сообщение' })
  const marker = map.getByRole('button', { name: /^Помощник Игорь/ })
  await expect(message).toBeVisible()
  await expect(marker).toBeVisible()
  await expect(rowOf(friends, 'Игорь Мельников')).toBeVisible()

  await take(service, 'igor', `/friends/${idOf('anna')}/block`)

  await expect(chat.getByText('Чат закрыт')).toBeVisible()
  await expect(message).toBeHidden()
  await expect(rowOf(friends, 'Игорь Мельников')).toBeHidden()
  await expect(marker).toBeHidden()

  const igor = await openAs('igor', '/friends')
  await igor.getByText('Заблокированные').click()
  await igor.getByRole('button', { name: 'Разблокировать: Анна Соколова' }).click()
  await expect(igor.getByText('Вы никого не заблокировали.')).toBeVisible()

  await expect(message).toBeVisible()
  await expect(marker).toBeVisible()
})

test('friends are sorted into groups, found by name, written to and asked for help', async ({
  openAs,
  service,
}) => {
  const anna = await openAs('anna', '/friends')
  const olga = rowOf(anna, 'Ольга Литвин')
  await expect(olga).toContainText('Офлайн · Друзья')
  await openAs('olga')
  await expect(olga).toContainText('Онлайн · Друзья')

  await olga.getByRole('button', { name: /^Открыть действия/ }).click()
  await anna.getByRole('menuitem', { name: 'Изменить группу: Друзья' }).click()
  await anna.getByRole('dialog').getByRole('button', { name: 'Семья' }).click()
  await anna.getByRole('tab', { name: 'Семья 1' }).click()
  await expect(rowOf(anna, 'Игорь Мельников')).toBeHidden()
  await anna.getByRole('searchbox').fill('ИГОРЬ ')
  await expect(anna.getByText('Ничего не найдено')).toBeVisible()
  await anna.getByRole('tab', { name: 'Все 2' }).click()
  await anna.getByRole('searchbox').fill('')

  await service.fault({ path: `/api/v1/users/${idOf('olga')}/chat`, hold: true })
  await anna.getByRole('button', { name: 'Написать: Ольга Литвин' }).click()
  await anna.getByRole('button', { name: 'Написать: Игорь Мельников' }).click()
  await anna.waitForURL('**/direct-chat/*')
  await expect(anna).toHaveURL(`/direct-chat/${await chatOf(service, 'anna', 'igor')}`)
  await anna.goBack()
  await rowOf(anna, 'Игорь Мельников').getByRole('link', { name: 'SOS' }).click()
  await anna.waitForURL(`**/create-request?friendId=${idOf('igor')}&quickCall=true`)
})
