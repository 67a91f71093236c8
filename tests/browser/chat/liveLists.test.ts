import { connected } from '../connected'
import { expect, test } from '../fixtures'
import { chatOf } from './chatSteps'

test('a list of chats follows what the other side does, and asks for nothing again', async ({
  page,
  openAs,
  service,
  signIn,
}) => {
  await service.reset('demo')
  const chatId = await chatOf(service, 'anna', 'igor')
  await signIn(page, 'anna')
  const loads: string[] = []
  page.on('request', request => {
    if (request.url().endsWith('/chats/direct')) loads.push(request.url())
  })
  await page.goto('/messages')
  await connected(service, 'anna')
  const chat = page.getByRole('tabpanel').locator('.row', { hasText: 'Игорь Мельников' })
  await expect(chat).toBeVisible()
  await expect.poll(() => loads.length, 'at the opening, and once it can be followed').toBe(2)

  const igor = await openAs('igor', `/direct-chat/${chatId}`)
  // As slowly as people do: the first letters may come before the page is in the live room.
  await igor
    .getByRole('textbox', { name: 'Сообщение' })
    .pressSequentially('Буду через пять минут', { delay: 100 })
  await expect(chat).toContainText('печатает')
  await igor.keyboard.press('Enter')
  await expect(chat).toContainText('Буду через пять минут')
  await expect(chat).not.toContainText('печатает')
  const unread = chat.getByLabel(/^Непрочитанн/)
  await expect(unread).toHaveText('1')

  const elsewhere = await openAs('anna', `/direct-chat/${chatId}`)
  await expect(elsewhere.getByRole('log')).toContainText('Буду через пять минут')
  await expect(unread).toBeHidden()
  expect(loads).toHaveLength(2)
})
