import { expect, test } from '../fixtures'
import { watchRows } from './rowsInPlace'

test('a long chat can be read back to its beginning, and what one reads stays in its place', async ({
  page,
  signIn,
  service,
}) => {
  await service.reset('longChat', 900)
  const { messages } = await service.state()
  const chatId = messages.find(({ content }) => content?.startsWith('1. '))!.chat_id
  const olga = await service.session('olga')
  const asOlga = (method: string, path: string, data?: object) =>
    page.request.fetch(`${service.origin}/api/v1${path}`, {
      method,
      data,
      headers: { Authorization: `Bearer ${olga.accessToken}` },
    })
  const write = (content: string) => asOlga('POST', `/chats/${chatId}/messages`, { content })

  await signIn(page, 'anna')
  await page.goto(`/direct-chat/${chatId}`)
  const list = page.getByRole('log')
  await expect(list.getByText('Наконец-то!')).toBeInViewport()

  expect(await watchRows(page, { speed: 200, until: '500. ' })).toEqual([])

  // Others write below and take back what they have written above.
  const stays = watchRows(page, { speed: 0, frames: 120 })
  await write('Ты ещё там?')
  const above = messages.find(({ content }) => content?.startsWith('490. '))!
  await asOlga('DELETE', `/chats/messages/${above.id}`)
  expect(await stays).toEqual([])

  expect(await watchRows(page, { speed: 200, until: '1. ' })).toEqual([])
  await list.getByText(/^1\. /).scrollIntoViewIfNeeded()

  // Back at the end, new words come into sight by themselves.
  await page.getByRole('button', { name: /К последнему сообщению, непрочитанных/ }).click()
  await expect(list.getByText('Ты ещё там?')).toBeInViewport()
  await write('Тогда до завтра')
  await expect(list.getByText('Тогда до завтра')).toBeInViewport()
})
