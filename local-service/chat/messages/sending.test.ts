/*
 * Sends messages and checks what is stored, answered and announced: the kinds of drafts, repeated
 * sending, quotes, notifications, closed chats and refused people. Some tests change the state
 * directly or leave the room first, because the outcome depends on the status of a request or on
 * who is looking at the chat.
 */
import { expect, it } from 'vitest'
import { conversationForTest } from '../testing'

it.each(['direct', 'city', 'global'] as const)('a message of a %s chat arrives once', async kind => {
  const { anna, dmitry, prefix, about, say } = await conversationForTest(kind)

  const draft = { content: 'Еду!', client_msg_id: 'a1' }
  const message = await say(anna, draft)
  expect(message).toMatchObject({ ...draft, message_type: 'text', sender: { id: anna.id }, is_read: false })
  // The same client_msg_id returns the first message again, and the exact event lists below show
  // that the repetition wasn't announced.
  expect(await say(anna, draft)).toEqual(message)

  const told = [`${prefix}:newMessage`, { ...about, message }]
  const listed = [`${prefix}:listChanged`, { ...about, change: 'message_created', message }]
  // Groups have a second event for the chat lists of their members; a direct chat sends only the
  // message itself. The writer gets the same events as the other person.
  const expected = kind === 'direct' ? [told] : [told, listed]
  expect([await anna.heard(), await dmitry.heard()]).toEqual([expected, expected])
})

// Without a message_type the type follows from the media. The accuracy of a place is sent as
// location_accuracy and comes back as accuracy. Blank text, a place without coordinates, a system
// message and a reply to an unknown id are refused.
it.each([
  [{ image_url: '/media/1' }, { message_type: 'image', content: '' }],
  [
    { voice_url: '/media/1', voice_duration: 4 },
    { message_type: 'voice', voice_duration: 4 },
  ],
  [
    { message_type: 'location', latitude: 54.7, longitude: 20.5, location_accuracy: 12, content: 'Я тут' },
    { message_type: 'location', latitude: 54.7, longitude: 20.5, accuracy: 12 },
  ],
  [{ content: ' ' }, { status: 400, body: { code: 'MESSAGE_EMPTY' } }],
  [{ message_type: 'location' }, { status: 400 }],
  [{ message_type: 'system', content: 'Звонок' }, { status: 400 }],
  [{ content: 'Да', reply_to_id: 'unknown' }, { status: 400 }],
])('answers %j with %j', async (draft, expected) => {
  const { anna, say } = await conversationForTest()
  // On success say gives the message itself, on refusal the status and body, so one comparison
  // serves both kinds of rows.
  expect(await say(anna, draft)).toMatchObject(expected)
})

it('quotes what is answered for as long as it stands', async () => {
  const { anna, dmitry, messages, say } = await conversationForTest()
  const question = await say(anna, 'Где ты?')
  const answer = { content: 'У моста', reply_to_id: question.id }
  expect((await say(dmitry, answer)).reply_to).toMatchObject({
    content: 'Где ты?',
    sender_name: 'Анна Соколова',
  })
  await anna.call('DELETE', `${messages}/${question.id}`)
  // Deleting keeps the message known, so answering it is still accepted, unlike an unknown id.
  // Only the quote is empty.
  expect(await say(dmitry, answer)).toMatchObject({ reply_to_id: question.id, reply_to: null })
})

it('notifies whoever does not look at the chat, unless they have muted it', async () => {
  const { anna, dmitry, chat, about, id, say } = await conversationForTest()
  const noticed = async () => (await dmitry.heard()).filter(([name]) => name === 'notification')
  await say(anna, 'Привет')
  // Dmitry is still in the room here and sees the message itself, so no notification is sent.
  expect(await noticed()).toEqual([])

  await dmitry.emit('chat:leave', about)
  await say(anna, 'Ты тут?')
  const data = { chat_id: id, chat_type: 'direct' }
  expect(await noticed()).toMatchObject([['notification', { body: 'Анна Соколова: Ты тут?', data }]])

  // He is still out of the room, so muting alone accounts for the silence that follows.
  expect((await dmitry.call('POST', `${chat}/mute`)).body.isMuted).toBe(true)
  await say(anna, 'Ау')
  expect(await noticed()).toEqual([])
})

it('closes the chat of a request with it, but still confirms what had arrived', async () => {
  const { join, state } = await conversationForTest()
  const anna = await join('anna')
  const [request] = (await anna.call('GET', '/help-requests/my')).body.data
  state.requests.get(request.id)!.status = 'in_progress'
  const { id } = (await anna.call('GET', `/chats/help-request/${request.id}`)).body.data
  const send = (client_msg_id: string) =>
    anna.call('POST', `/chats/${id}/messages`, { content: 'Жду', client_msg_id })

  const sent = await send('a1')
  state.requests.get(request.id)!.status = 'completed'
  // A client that missed the first answer may ask again after the request is completed: the known
  // id 'a1' gets the same body, while the new id 'a2' is refused.
  expect((await send('a1')).body).toEqual(sent.body)
  expect(await send('a2')).toMatchObject({ status: 403, body: { code: 'CHAT_CLOSED', error: 'Чат закрыт' } })
})

it('keeps strangers out, and blocked people out of their direct chat', async () => {
  const { anna, dmitry, join, chat, about, say } = await conversationForTest()
  const stranger = await join('pavel')
  expect((await stranger.call('GET', `${chat}/messages`)).status).toBe(403)
  // Dmitry does the blocking, and it is Anna who can no longer write, open the chat again or join
  // its room.
  await dmitry.call('POST', `/friends/${anna.id}/block`)
  expect(await say(anna, 'Эй')).toMatchObject({ status: 403 })
  expect((await anna.call('POST', '/chats', { participantId: dmitry.id })).status).toBe(403)
  expect(await anna.emit('chat:join', about)).toMatchObject({ code: 'CHAT_ACCESS_DENIED' })
})
