/*
 * Exports a chat of 450 messages while another person writes to it and deletes again. The answers
 * with the pages of messages are held back one at a time, so that each change falls at a known
 * point between two requests, and the downloaded file is then read and compared number by number.
 */
import { readFile } from 'node:fs/promises'
import { expect, test } from '../fixtures'
import { take } from '../requestSteps'
import { signInAdmin } from '../signInAdmin'

test('the file of a long chat has every message once, though its people write and delete meanwhile', async ({
  page,
  service,
}) => {
  await service.reset('crowd')
  const { chats, messages } = await service.state()
  const chat = chats.find(({ id }) => messages.filter(({ chat_id }) => chat_id === id).length === 450)!
  await signInAdmin(page, service, 'nina')
  await page.goto(`/admin/chats-moderation?chat=${chat.id}`)
  const path = `/api/v1/admin/chats/${chat.id}/messages`
  await expect(page.getByText('450. ')).toBeVisible()
  // Drops what opening the chat has asked for on this path, so that the counts 1 and 2 below
  // belong to the export.
  await service.forgetReceived()

  const holdPage = () => service.fault({ path, run: true, hold: true })
  const pagesAsked = () => service.countReceived({ path })
  const sendFirst = await holdPage()
  // The wait begins before the click, so that a quick download is not missed.
  const downloading = page.waitForEvent('download')
  await page.getByRole('button', { name: 'Экспортировать' }).click()
  await expect(page.getByRole('button', { name: 'Собираем все сообщения…' })).toBeVisible()
  await expect.poll(pagesAsked).toBe(1)
  const late = await take(service, 'igor', `/chats/${chat.id}/messages`, { content: 'Уже еду' })

  // The second hold is in place before the first page is released; otherwise the next request
  // could slip through before the deletion.
  const sendSecond = await holdPage()
  await sendFirst()
  await expect.poll(pagesAsked).toBe(2)
  await take(service, 'igor', `/chats/messages/${late.data.id}`, {}, 'DELETE')
  await sendSecond()

  const download = await downloading
  expect(download.suggestedFilename()).toMatch(/^chat_[\da-f-]{36}_\d{4}-\d\d-\d\d\.txt$/)
  const file = await readFile(await download.path(), 'utf8')
  // Takes the number that opens each message, such as 450 from "[time] name: 450. text". Comparing
  // the whole list with 1 to 450 in order reveals gaps, repeats and wrong order alike.
  const numbers = [...file.matchAll(/^\[.+?\] .+?: (\d+)\. /gm)].map(([, number]) => Number(number))
  expect(numbers).toEqual(Array.from({ length: 450 }, (_, index) => index + 1))
  expect(file).not.toContain('Уже еду')
  await expect(page.getByText('Чат экспортирован')).toBeVisible()
})
