import type { Page } from '@playwright/test'
import { connected } from '../connected'
import { putFinger } from '../finger'
import { expect, test } from '../fixtures'
import { chatOf } from './chatSteps'

/** Answers that quote it stand below. */
const messageOf = (page: Page, text: string) =>
  page.locator('[data-chat-message-owner]', { hasText: text }).first()
const menuItem = (page: Page, name: string) => page.getByRole('menuitem', { name, exact: true })

/** Rests a finger on a message until its menu opens, and lifts it there. */
async function pressLong(page: Page, text: string) {
  const message = messageOf(page, text)
  const menu = page.getByRole('menu', { name: 'Действия с сообщением' })
  await expect(menu).toHaveCount(0) // The last one, on its way out, would pass for the one that opens.
  await message.hover({ trial: true }) // until it stands still
  const { x, y, width, height } = (await message.boundingBox())!
  const finger = await putFinger(page, x + width / 2, y + height / 2)
  await expect(menu).toBeVisible()
  await finger.lift()
}

test('what one does with a message, the other sees', async ({ page, signIn, openAs, service }) => {
  await service.reset('demo')
  await signIn(page, 'anna')
  const path = `/direct-chat/${await chatOf(service, 'anna', 'olga')}`
  await page.goto(path)
  const olga = await openAs('olga', path)
  await connected(service, 'anna')
  await connected(service, 'olga')

  await page.getByLabel('Сообщение', { exact: true }).fill('Стою у моста')
  await page.getByRole('button', { name: 'Отправить' }).click()
  await pressLong(olga, 'Стою у моста')
  await olga.getByRole('menuitemcheckbox', { name: 'Сердце' }).tap()
  await expect(page.getByRole('button', { name: 'Сердце: 1' })).toBeVisible()
  await pressLong(olga, 'Стою у моста')
  await menuItem(olga, 'Ответить').tap()
  await olga.getByLabel('Сообщение', { exact: true }).fill('Еду')
  await olga.getByRole('button', { name: 'Отправить' }).tap()
  await expect(messageOf(page, 'Еду')).toBeVisible()

  // By keyboard, and back to the message.
  await messageOf(page, 'Стою у моста').focus()
  await page.keyboard.press('Shift+F10')
  await menuItem(page, 'Редактировать').press('Enter')
  await page.getByLabel('Текст сообщения').fill('Стою за мостом')
  await page.keyboard.press('Control+Enter')
  await expect(messageOf(olga, 'Стою за мостом')).toBeVisible()
  await expect(messageOf(olga, 'Стою у моста')).toHaveCount(0)
  await expect(messageOf(page, 'Стою за мостом')).toBeFocused()

  await pressLong(olga, 'Стою за мостом')
  await menuItem(olga, 'Закрепить').tap()
  await expect(page.getByRole('button', { name: 'Открыть закреплённое сообщение' })).toBeVisible()

  await pressLong(page, 'Стою за мостом')
  await menuItem(page, 'Удалить').tap()
  await page.getByRole('dialog').getByRole('button', { name: 'Удалить', exact: true }).tap()
  await expect(olga.getByText('Стою за мостом')).toHaveCount(0)
  await expect(page.getByText('Стою за мостом')).toHaveCount(0)
})
