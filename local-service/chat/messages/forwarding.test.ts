/*
 * Forwards one message under a single operation id three times: first anew, then unchanged, then
 * with another target. The answers and the stored messages together show that just one copy comes
 * into being.
 */
import { expect, it } from 'vitest'
import { conversationForTest } from '../testing'

it('sends a message on once, with the name of its author', async () => {
  const { anna, dmitry, id, say, state, join } = await conversationForTest()
  const source = await say(dmitry, { content: 'Смотри', image_url: '/media/1' })
  const igor = await join('igor')
  const { chatId } = (await anna.call('POST', '/chats', { participantId: igor.id })).body
  const wish = {
    sourceKind: 'direct',
    sourceChatId: id,
    messageId: source.id,
    targetKind: 'direct',
    targetChatId: chatId,
    operationId: 'o1',
  }
  // Each call reuses operation id 'o1', so whatever follows the first call counts as a repetition
  // of it.
  const forward = (changed = {}) => anna.call('POST', '/chats/forward', { ...wish, ...changed })

  const { message, created } = (await forward()).body.data
  expect([message, created]).toMatchObject([
    {
      content: 'Смотри',
      image_url: '/media/1',
      chat_id: chatId,
      sender_id: anna.id,
      forwardedFrom: { kind: 'direct', author: { id: dmitry.id, fullName: 'Дмитрий Руденко' } },
    },
    true,
  ])
  expect((await forward()).body.data).toEqual({ message, created: false })
  expect(await igor.heard()).toContainEqual(['chat:newMessage', { chatId, message }])
  // The same id with another target is a conflict and posts nothing, which is why one forwarded
  // message is counted below.
  expect((await forward({ targetChatId: id })).body.code).toBe('FORWARD_OPERATION_CONFLICT')
  expect([...state.messages.values()].filter(({ forwardedFrom }) => forwardedFrom)).toHaveLength(1)
})
