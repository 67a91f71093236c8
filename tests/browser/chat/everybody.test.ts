import type { Page } from '@playwright/test'
import { settled } from '../connected'
import { expect, test } from '../fixtures'

const path = '/global-chat'
const head = (page: Page) => page.locator('.chat-header')
const say = async (page: Page, text: string) => {
  await page.getByRole('textbox', { name: 'Сообщение' }).fill(text)
  await page.keyboard.press('Enter')
}

test('who comes to the chat of everybody is counted, and so is what is said during an outage', async ({
  openAs,
  allowErrors,
}) => {
  allowErrors(/ERR_INTERNET_DISCONNECTED|ERR_NETWORK/)
  const anna = await openAs('anna', path)
  await expect(head(anna)).toContainText(/Участников: 1.*Онлайн: 4/)
  const olga = await openAs('olga', path)
  for (const page of [anna, olga]) {
    await page.setViewportSize({ width: 1280, height: 800 })
    await expect(head(page)).toContainText(/Участников: 2.*Сообщений: 0.*Онлайн: 5/)
  }

  await anna.context().setOffline(true)
  await say(anna, 'Я в тоннеле')
  await say(olga, 'Осторожно, лёд')
  await say(olga, 'И туман')
  await expect(head(olga)).toContainText('Сообщений: 2')
  await anna.context().setOffline(false)
  for (const page of [anna, olga]) {
    await expect(page.getByRole('log')).toContainText('Я в тоннеле')
    await expect(head(page)).toContainText(/Участников: 2.*Сообщений: 3.*Онлайн: 5/)
  }
})

test('the chat of everybody says when it can’t be joined, and later opens from the device, muted as it was', async ({
  page,
  service,
  signIn,
  allowErrors,
}) => {
  allowErrors(/status of 500|API request failed|ERR_INTERNET_DISCONNECTED/)
  await service.reset('demo')
  await signIn(page, 'anna')
  const joining = '/api/v1/global-chats/join'
  const repair = await service.fault({ path: joining, status: 500, times: 9 })
  await page.goto(path)
  await expect(page.getByRole('heading', { name: 'Не удалось подключиться к общему чату' })).toBeVisible()
  await settled(service, joining)
  await repair()
  await page.getByRole('button', { name: 'Повторить' }).click()
  await expect(page.getByRole('log')).toContainText('Всем ровной дороги!')
  await page.getByRole('button', { name: 'Отключить уведомления общего чата' }).click()
  await expect(page.getByText('Уведомления общего чата отключены')).toBeVisible()

  await page.getByRole('button', { name: 'Назад' }).click()
  await expect(page.getByRole('log')).toBeHidden()
  await page.context().setOffline(true)
  await page.goBack()
  await expect(page.getByRole('button', { name: 'Включить уведомления общего чата' })).toBeVisible()
  await say(page, 'Меня слышно?')
  await expect(
    page.getByRole('log').getByRole('img', { name: 'Отправим, когда появится связь' }),
  ).toBeVisible()
})

test('a room that somebody has silenced is silent in their lists', async ({ service, openAs }) => {
  await service.reset('demo')
  const room = (await service.state()).groupChats.find(({ city_name }) => city_name === 'Калининград')!
  const anna = await openAs('anna', `/city-chats?chat=${room.id}`)
  await anna.getByRole('button', { name: 'Отключить уведомления чата' }).click()
  await expect(anna.getByText('Уведомления этого чата отключены')).toBeVisible()
  await anna.goto('/my-chats')
  await anna.getByRole('tab', { name: 'Города' }).click()
  const row = anna.getByRole('listitem').filter({ hasText: 'Калининград' })
  await expect(row.getByRole('img', { name: 'Без звука' })).toBeVisible()
})
