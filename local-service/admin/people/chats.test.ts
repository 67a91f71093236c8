/*
 * Checks what operators see of chats and can remove from them, and what the people in those chats
 * notice. Most tests start from the planted chats through cases; the last builds a conversation of
 * its own to follow one file through two chats. Changes are checked from several sides: the admin
 * answer, the state, the events that reached the people, and their own chat lists.
 */
import { expect, it } from 'vitest'
import { conversationForTest } from '../../chat/testing'
import { idOf } from '../../demo'
import { serviceForTest } from '../../testing'

/**
 * The chat list is read once, at the start, so chats keeps its old counts after a test deletes
 * something; messagesOf asks anew.
 */
async function cases() {
  const service = await serviceForTest()
  const ask = await service.administrate('nina')
  const { chats, pagination } = (await ask('GET', '/admin/chats?limit=20&page=1')).body
  const messagesOf = async (id: string, query = '') =>
    (await ask('GET', `/admin/chats/${id}/messages?limit=50&page=1${query}`)).body
  return { ...service, ask, chats, pagination, messagesOf }
}

it('shows the chats of requests only, those of deleted ones too', async () => {
  const { ask, state, chats, pagination, messagesOf } = await cases()
  expect(pagination).toEqual({ total: 2, page: 1, limit: 20, pages: 1 })
  // The null description belongs to the chat whose request is gone. It is still listed.
  expect(chats).toMatchObject([
    { request_description: null, messages_count: 4, has_reports: false },
    { request_description: expect.stringMatching('колесо'), messages_count: 8, has_reports: true },
  ])
  // The chat has four messages and three are asked for. Page 1 holds the newest three, with the
  // very last at the end.
  const newest = await ask('GET', `/admin/chats/${chats[0].id}/messages?limit=3&page=1`)
  expect(newest.body.messages.map((message: { content: string }) => message.content).at(-1)).toBe('Ясно.')
  expect((await messagesOf(chats[0].id)).messages[0]).toMatchObject({ sender_name: 'Дмитрий Руденко' })

  // A chat without a request is private to its people: reading it, deleting a message in it and
  // deleting the chat all answer 404, as if it didn't exist.
  const own = [...state.chats.values()].find(chat => chat.help_request_id === null)!
  const written = [...state.messages.values()].find(message => message.chat_id === own.id)!
  expect((await ask('GET', `/admin/chats/${own.id}/messages`)).status).toBe(404)
  expect((await ask('DELETE', `/admin/messages/${written.id}`)).status).toBe(404)
  expect((await ask('DELETE', `/admin/chats/${own.id}`)).status).toBe(404)
})

it('takes a message away with its files, and both people hear of it wherever they are', async () => {
  const { ask, state, join, chats, messagesOf } = await cases()
  const { id: chatId } = chats[1]
  const [anna, igor] = [await join('anna'), await join('igor')]
  // heard hands over the events since it was last called, so this empties what came while the two
  // were joining.
  await anna.heard()
  const photo = (await messagesOf(chatId)).messages.find(
    (message: { image_url: string }) => message.image_url,
  )
  // What follows /media/ is the key in state.uploads.
  const upload = photo.image_url.replace('/media/', '')
  expect(state.uploads.has(upload)).toBe(true)

  expect((await ask('DELETE', `/admin/messages/${photo.id}`)).body).toEqual({ success: true })
  expect(state.uploads.has(upload)).toBe(false)
  const told = ['chat:messageDeleted', { chatId, messageId: photo.id }]
  expect([await anna.heard(), await igor.heard()]).toEqual([[told], [told]])
  // Seven of the eight messages are left.
  expect((await messagesOf(chatId)).pagination.total).toBe(7)
  expect((await ask('DELETE', `/admin/messages/${photo.id}`)).status).toBe(404)
})

it('clears a chat and deletes it, with what waited to be read in it', async () => {
  const { ask, state, join, chats } = await cases()
  const { id: chatId } = chats[1]
  const igor = await join('igor')
  const unread = async () => (await igor.call('GET', '/chats/unread-count')).body.data.unread_count
  const before = await unread()
  // Setting a read message back to 'sent' makes it unread again, so there is something for the
  // clearing to take away.
  const thanks = [...state.messages.values()].find(({ content }) => content === 'Спасибо огромное!')!
  thanks.status = 'sent'
  expect(await unread()).toBe(before + 1)
  await ask('POST', `/admin/chats/${chatId}/clear`)
  expect(await igor.heard()).toEqual([['chat:cleared', { chatId }]])
  // Clearing also has to drop the unread message from the count, or igor would keep a number with
  // nothing behind it.
  expect(await unread()).toBe(before)
  // A cleared chat stays in the list without a last message; a deleted one, further down, leaves
  // it.
  expect((await igor.call('GET', '/chats/my')).body.data).toMatchObject([{ id: chatId, lastMessage: null }])

  await ask('DELETE', `/admin/chats/${chatId}`)
  expect(await igor.heard()).toEqual([['chat:removed', { chatId }]])
  expect((await igor.call('GET', '/chats/my')).body.data).toEqual([])
  expect((await igor.call('GET', `/chats/${chatId}/direct`)).status).toBe(404)
})

it('keeps a file that was sent on to another chat', async () => {
  const { anna, dmitry, id, state, say, messages } = await conversationForTest()
  const [photo] = [...state.uploads.values()].filter(({ type }) => type === 'image/jpeg')
  // The message points to an upload that is already there, and forwarding makes a second message
  // with the same file.
  const sent = await say(anna, { image_url: `/media/${photo!.id}` })
  const target = (await anna.call('POST', '/chats', { participantId: idOf('igor') })).body.data.id
  const copy = { sourceKind: 'direct', sourceChatId: id, messageId: sent.id, targetKind: 'direct' }
  const reply = await anna.call('POST', '/chats/forward', {
    ...copy,
    targetChatId: target,
    operationId: 'once',
  })
  await anna.call('DELETE', `${messages}/${sent.id}`)
  // The original is gone, but the forwarded copy still uses the file. Only when that goes too may
  // the upload be removed.
  expect(state.uploads.has(photo!.id)).toBe(true)
  await anna.call('DELETE', `${messages}/${reply.body.data.message.id}`)
  expect(state.uploads.has(photo!.id)).toBe(false)
  // Empty for the other person as well: the message was deleted for both.
  expect((await dmitry.call('GET', `/chats/${id}/messages`)).body.data).toEqual([])
})
