import type { Page } from '@playwright/test'
import { attach } from '../chat/chatSteps'
import { watchRows } from '../chat/rowsInPlace'
import { connected } from '../connected'
import { expect, test } from '../fixtures'

const talk = (page: Page) => page.getByRole('log')
const messageOf = (page: Page, text: string) => page.locator('[data-chat-message-owner]', { hasText: text })
const send = (page: Page) => page.getByRole('button', { name: 'Отправить сообщение' }).click()

test('friends read, write and change what they wrote, whichever way the service words its replies', async ({
  openAs,
  service,
}) => {
  await service.reset('longChat', 130)
  await service.answerOtherwise()
  const anna = await openAs('anna', '/my-chats')
  await anna.getByRole('link', { name: 'Открыть чат: Ольга' }).click()
  await expect(talk(anna).getByText('Наконец-то!')).toBeInViewport()
  const olga = await openAs('olga', new URL(anna.url()).pathname)
  await connected(service, 'olga')

  await anna.getByRole('textbox', { name: 'Сообщение' }).fill('Стою у моста')
  await send(anna)
  await messageOf(olga, 'Стою у моста').dblclick()
  await olga.getByRole('menuitemcheckbox', { name: 'Сердце' }).click()
  await expect(anna.getByRole('button', { name: 'Сердце: 1' })).toBeVisible()
  await messageOf(anna, 'Стою у моста').press('Shift+F10')
  await anna.getByRole('menuitem', { name: 'Редактировать' }).press('Enter')
  await anna.getByLabel('Текст сообщения').fill('Стою за мостом')
  await anna.keyboard.press('Control+Enter')
  await expect(messageOf(anna, 'Стою за мостом')).toBeFocused()

  await attach(anna, 'Галерея', 'public/icons/icon-512x512.png')
  await anna.getByRole('textbox', { name: 'Сообщение' }).fill('Вот отсюда')
  await send(anna)
  await expect(messageOf(olga, 'Вот отсюда').getByRole('img')).toBeVisible()

  await watchRows(anna, { speed: 200, until: '1. ' })
  await expect(talk(anna).getByText(/^1\. /)).toBeAttached()
})

test('a room shows what is pinned there, wherever its history says so', async ({ openAs, service }) => {
  await service.reset('demo')
  await service.answerOtherwise()
  const anna = await openAs('anna', '/city-chats')
  await anna.getByRole('link', { name: 'Калининград' }).click()
  await expect(anna.getByRole('button', { name: 'Открыть закреплённое сообщение' })).toContainText('яма')
})
