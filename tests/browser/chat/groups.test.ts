import type { Page } from '@playwright/test'
import { settled } from '../connected'
import { expect, test } from '../fixtures'
import { keptOnDevice } from '../keptOnDevice'

const head = (page: Page) => page.locator('.chat-header')
const talk = (page: Page) => page.getByRole('log')
const say = async (page: Page, text: string) => {
  await page.getByRole('textbox', { name: 'Сообщение' }).fill(text)
  await page.keyboard.press('Enter')
}
async function leave(page: Page) {
  await page.getByRole('button', { name: 'Меню чата' }).click()
  await page.getByRole('menuitem', { name: 'Покинуть' }).click()
  await confirmLeaving(page)
}
const confirmLeaving = (page: Page) =>
  page.getByRole('dialog').getByRole('button', { name: 'Покинуть' }).click()

test('drivers of a city meet in its room, and nothing of it stays with whoever leaves', async ({
  openAs,
  service,
  allowErrors,
}) => {
  allowErrors(/status of 500|API request failed|ERR_INTERNET_DISCONNECTED/)
  const anna = await openAs('anna', '/city-chats')
  const igor = await openAs('igor', '/city-chats')
  for (const page of [anna, igor]) {
    await expect(page.getByRole('heading', { name: 'Вы еще не в чатах' })).toBeVisible()
    await page.getByRole('searchbox', { name: 'Поиск города' }).fill('зеленоградск ')
    await page.getByRole('button', { name: 'Зеленоградск' }).click()
  }
  await expect(head(anna)).toContainText('Участников: 2')
  await say(anna, 'Променад перекрыт')
  await expect(talk(igor)).toContainText('Променад перекрыт')
  await say(igor, 'Спасибо, объеду')
  for (const page of [anna, igor])
    await expect(talk(page)).toContainText(/Променад перекрыт.*Спасибо, объеду/s)

  await igor.context().setOffline(true)
  await say(igor, 'Это никуда не уйдёт')
  await igor.getByRole('textbox', { name: 'Сообщение' }).fill('А это не дописано')
  await leave(igor)
  await expect(igor.getByRole('dialog')).toContainText('Не удалось покинуть чат')
  expect(await keptOnDevice(igor)).toMatch(/Это никуда не уйдёт/)
  await service.fault({ method: 'POST', path: '/api/v1/city-chats/*/messages', status: 500, times: 0 })
  await igor.context().setOffline(false)
  await confirmLeaving(igor)
  await expect(igor.getByRole('heading', { name: 'Вы еще не в чатах' })).toBeVisible()
  await expect(head(anna)).toContainText('Участников: 1')
  await expect
    .poll(() => keptOnDevice(igor))
    .not.toMatch(/Зеленоградск|Променад|объеду|никуда не уйдёт|не дописано/)
})

test('a notification leads into the room of a city, and back to the list', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/status of (500|403)|API request failed|socket/i)
  await service.reset('demo')
  await signIn(page, 'anna')
  const { groupChats } = await service.state()
  const { id, members } = groupChats.find(({ city_name }) => city_name === 'Калининград')!
  const path = '/api/v1/city-chats/my-chats'
  const repair = await service.fault({ path, status: 500, times: 0 })
  await page.goto(`/city-chats?chat=${id}`)
  await expect(page.getByRole('heading', { name: 'Не удалось загрузить ваши чаты' })).toBeVisible()
  await settled(service, path)
  await repair()
  await page.getByRole('button', { name: 'Повторить' }).click()
  await expect(talk(page)).toContainText('ночью?')

  await page.getByRole('button', { name: 'Назад' }).click()
  await page.getByRole('link', { name: 'Зеленоградск' }).click()
  await expect(talk(page)).toContainText('Парковка у променада')
  await page.goBack()
  await page.getByRole('link', { name: 'Калининград' }).click()
  await expect(talk(page)).toContainText('ночью?')

  await service.change('groupChats', id, { members: members.filter(member => !member.endsWith('01')) })
  await say(page, 'Есть кто?')
  await expect(page.getByText('Вы больше не являетесь участником этого чата.')).toBeVisible()
  await expect(page.getByRole('textbox', { name: 'Сообщение' })).toBeHidden()
  await expect(head(page).getByRole('button', { name: /уведомления|Поиск/ })).toHaveCount(0)
  await expect(page.getByRole('button', { name: 'Повторить' })).toHaveCount(0)
  await expect.poll(() => keptOnDevice(page)).not.toMatch(/ночью|До двух|Есть кто/)
})
