import type { Page } from '@playwright/test'
import { connected } from '../connected'
import { expect, test } from '../fixtures'
import { take } from '../requestSteps'
import { chatOf } from './chatSteps'

const chats = (page: Page) => page.getByRole('tabpanel').getByRole('listitem')
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

test.beforeEach(({ service }) => service.reset('demo'))

test('each conversation stands once among all, the newest first, and is there without a connection too', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/ERR_INTERNET_DISCONNECTED|ERR_NETWORK/)
  const anna = await openAs('anna', '/my-chats')
  await connected(service, 'anna')
  await expect(chats(anna)).toContainText(['Игорь', 'Памятка водителю.pdf', 'Если что, компрессор'])

  const dmitry = await openAs('dmitry', `/direct-chat/${await chatOf(service, 'anna', 'dmitry')}`)
  await dmitry.getByRole('textbox', { name: 'Сообщение' }).fill('Компрессор нужен?')
  await dmitry.keyboard.press('Enter')
  const lines = [/Игорь.*звонок/, /Дмитрий.*Компрессор нужен\?1/, /Ольга.*Памятка водителю.pdf/]
  await expect(chats(anna)).toHaveText(lines)
  await expect(anna.getByRole('tab', { name: 'Личные 2' })).toBeVisible()

  await anna.getByRole('link', { name: 'Открыть чат: Дмитрий Руденко' }).click()
  await anna.getByRole('textbox', { name: 'Сообщение' }).fill('Уже купила, спасибо!')
  await anna.keyboard.press('Enter')
  await expect(dmitry.getByRole('log')).toContainText('Уже купила')
  await anna.context().setOffline(true)
  await press(anna, 'Назад')
  await expect(chats(anna)).toHaveCount(3)
  await expect(anna.getByText('Не все чаты обновлены')).toBeVisible()
  await expect(chats(anna).nth(1)).toContainText('Вы: Уже купила, спасибо!')
  await anna.context().setOffline(false)
  await expect(anna.getByText('Не все чаты обновлены')).toBeHidden()
})

test('pinned chats stay above all, and a deleted one comes back with its next message', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/500/)
  const anna = await openAs('anna', '/my-chats')
  await connected(service, 'anna')
  await press(anna, 'Действия с чатом: Игорь Мельников')
  await service.fault({ path: '/api/v1/chats/*/pin', body: { isPinned: false } })
  await press(anna, 'Открепить')
  await expect(anna.getByText('Не удалось изменить закрепление чата')).toBeVisible()
  // The service has done it, and only its answer is lost.
  await service.fault({ path: '/api/v1/chats/*/pin', status: 500, run: true })
  await press(anna, 'Открепить')
  await expect(anna.getByRole('button', { name: 'Закрепить' })).toBeVisible()

  await press(anna, 'Действия с чатом: Дмитрий Руденко')
  await press(anna, 'Закрепить')
  await expect(chats(anna)).toHaveText([/Дмитрий/, /Игорь/, /Ольга/])
  await expect(anna.getByRole('button', { name: 'Открепить' })).toBeFocused()

  await press(anna, 'Действия с чатом: Ольга Литвин')
  await press(anna, 'Удалить')
  const dialog = anna.getByRole('dialog', { name: 'Удалить чат?' })
  await service.fault({ method: 'DELETE', path: '/api/v1/chats/*', status: 500 })
  await dialog.getByRole('button', { name: 'Удалить' }).click()
  await expect(dialog).toContainText('Сервер временно недоступен')
  await service.fault({ method: 'DELETE', path: '/api/v1/chats/*', body: {} })
  await dialog.getByRole('button', { name: 'Удалить' }).click()
  await expect(dialog).toContainText('Не удалось удалить чат')
  await service.fault({ method: 'DELETE', path: '/api/v1/chats/*', status: 500, run: true })
  await dialog.getByRole('button', { name: 'Удалить' }).click()
  await expect(anna.getByText('Чат удалён из списка')).toBeVisible()
  await expect(chats(anna)).toHaveText([/Дмитрий/, /Игорь/])
  await expect(anna.getByRole('heading', { name: 'Мои чаты' })).toBeFocused()

  const chatId = await chatOf(service, 'anna', 'olga')
  await take(service, 'olga', `/chats/${chatId}/messages`, { content: 'Ты где?' })
  await expect(chats(anna)).toHaveText([/Дмитрий/, /Ольга.*Ты где\?/, /Игорь/])
})
