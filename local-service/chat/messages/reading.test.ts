/*
 * Follows messages from sent to delivered and read in direct chats, and the reading mark in a
 * group, as both the acting person and the others hear of it. Typing signals and catching up after
 * joining are tried as well. Events are often compared as exact lists, so a superfluous one fails
 * the test too.
 */
import { expect, it } from 'vitest'
import { conversationForTest } from '../testing'

it('tells a writer what has arrived and what has been read', async () => {
  const { anna, dmitry, chat, about, say } = await conversationForTest()
  const [first, second] = [await say(anna, 'Раз'), await say(anna, 'Два')]
  const own = await say(dmitry, 'Три')
  // Takes away the events of the sending, so that the list below holds only deliveries and
  // readings.
  await anna.heard()
  // Dmitry's own message is among the ids on purpose: it must be passed over without an error.
  const messageIds = [first.id, own.id]

  await dmitry.emit('chat:markDelivered', { ...about, messageIds })
  await dmitry.emit('chat:markRead', { ...about, messageIds })
  const all = await dmitry.call('POST', `${chat}/read`, { messageIds: [first.id, second.id] })

  // The answer names both messages asked for, though the first was read already; the last event
  // below names only the second.
  expect(all.body).toMatchObject({ messageIds: [first.id, second.id], unreadMessageCount: 0 })
  const reading = { ...about, readBy: dmitry.id, readAt: expect.any(String) }
  expect(await anna.heard()).toEqual([
    ['chat:delivered', { ...about, messageIds: [first.id] }],
    ['chat:read', { ...reading, messageIds: [first.id], unreadMessageCount: 1 }],
    ['chat:read', { ...reading, messageIds: [second.id], unreadMessageCount: 0 }],
  ])
})

it('counts the news of messages as read with the last of them', async () => {
  const { anna, dmitry, chat, about, say } = await conversationForTest()
  // Somebody in the room gets no notification of a new message, so Dmitry has to leave for there
  // to be any.
  await dmitry.emit('chat:leave', about)
  const [first, second] = [await say(anna, 'Раз'), await say(anna, 'Два')]
  const unread = async () => (await dmitry.call('GET', '/notifications')).body.unread_count
  const read = (id: string) => dmitry.call('POST', `${chat}/read`, { messageIds: [id] })
  const before = await unread()
  await read(first.id)
  // One message is still unread, so both notifications stay. Reading the second brings the count
  // to 0 and clears the two together.
  expect(await unread()).toBe(before)
  await read(second.id)
  expect(await unread()).toBe(before - 2)
})

it('moves the mark of a group forwards only', async () => {
  const { anna, dmitry, id, chat, about, say } = await conversationForTest('city')
  const [first, second] = [await say(anna, 'Раз'), await say(anna, 'Два')]
  await anna.heard()
  const read = (messageId: string) => dmitry.call('POST', `${chat}/read`, { messageId })
  expect((await read(second.id)).body.notification).toEqual({ chat_id: id, unread_count: 0 })
  // The mark stays at the second message, so the count remains 0 and Anna hears of one reading
  // only.
  expect((await read(first.id)).body.notification.unread_count).toBe(0)
  expect(await anna.heard()).toEqual([
    ['city_chat:read', { ...about, readBy: dmitry.id, readAt: second.created_at }],
  ])
  const { messages } = (await anna.call('GET', `${chat}/messages`)).body.data
  // A mark covers whatever was written up to its time, so the first message counts as read without
  // having been marked before the second.
  expect(messages).toMatchObject([{ is_read: true }, { is_read: true }])

  // After leaving the room, the socket event is refused, even for a message that was read before.
  await dmitry.emit('city_chat:leave', about)
  const late = await dmitry.emit('city_chat:markRead', { ...about, messageId: second.id })
  expect(late).toMatchObject({ code: 'GROUP_CHAT_READ_DENIED' })
})

// Only the city event reaches the others under a different name; the writer hears nothing of it.
it.each([
  ['direct', 'chat:typing', 'chat:typing'],
  ['city', 'city_chat:typing', 'city_chat:userTyping'],
  ['global', 'global_chat:stopTyping', 'global_chat:stopTyping'],
] as const)('in a %s chat %s reaches the others', async (kind, sent, told) => {
  const { anna, dmitry, about } = await conversationForTest(kind)
  await anna.emit(sent, about)
  expect(await dmitry.heard()).toEqual([[told, { ...about, userId: anna.id }]])
  expect(await anna.heard()).toEqual([])
})

it('catches up on what was missed, and says at once whether the other one is there', async () => {
  const { anna, dmitry, about, say } = await conversationForTest()
  const last = await say(anna, 'Раз')
  const missed = await say(anna, 'Два')
  await dmitry.heard()
  await dmitry.emit('chat:join', about)
  // Only what came after the last known message is sent, so the first one isn't repeated.
  await dmitry.emit('chat:getMissedMessages', { ...about, lastMessageId: last.id })
  expect(await dmitry.heard()).toMatchObject([
    ['chat:partnerStatus', { partnerId: anna.id, is_online: true }],
    ['chat:missedMessages', { ...about, messages: [{ id: missed.id }] }],
  ])
})
