import { expect, it } from 'vitest'
import { conversationForTest } from '../testing'

it.each(['direct', 'city'] as const)('changes in a %s chat reach everybody who has it open', async kind => {
  const { anna, dmitry, chat, messages, prefix, about, say } = await conversationForTest(kind)
  const { id: messageId } = await say(anna, 'Привет')
  await dmitry.heard()
  const path = `${messages}/${messageId}`

  const edited = await anna.call('PUT', path, { content: 'Привет!' })
  expect(edited.body.data).toMatchObject({ content: 'Привет!', is_edited: true })
  await dmitry.call('POST', `${path}/reaction`, { emoji: '👍' })
  const reacted = await anna.call('POST', `${path}/reaction`, { emoji: '👍' })
  const reactions = [{ emoji: '👍', count: 2, users: [dmitry.id, anna.id] }]
  expect(reacted.body.reactions).toEqual(reactions)
  const pinned = await dmitry.call('PUT', `${chat}/pinned-message`, { messageId })
  expect(pinned.body.chat).toMatchObject({ pinnedMessageId: messageId, pinnedMessage: { reactions } })
  await anna.call('DELETE', path)

  expect(await dmitry.heard()).toMatchObject([
    [`${prefix}:messageEdited`, { ...about, messageId, message: { content: 'Привет!' } }],
    [`${prefix}:reaction`, { messageId, reactions: [{ count: 1 }] }],
    [`${prefix}:reaction`, { messageId, reactions }],
    [`${prefix}:pinnedMessage`, { pinnedMessageId: messageId, pinnedMessage: { id: messageId } }],
    [`${prefix}:pinnedMessage`, { pinnedMessageId: null, pinnedMessage: null }],
    [`${prefix}:messageDeleted`, { ...about, messageId }],
    ...(kind === 'city' ? [['city_chat:listChanged', { change: 'message_deleted', message: null }]] : []),
  ])
  expect((await anna.call('DELETE', path)).status).toBe(404)
})

it('takes a reaction back when it comes again, and knows twelve', async () => {
  const { anna, messages, say } = await conversationForTest()
  const { id } = await say(anna, 'Да')
  const react = async (emoji: string) => anna.call('POST', `${messages}/${id}/reaction`, { emoji })
  await react('🚗')
  expect((await react('🚗')).body.reactions).toEqual([])
  expect((await react('🍕')).status).toBe(400)
})

it.each([
  ['of somebody else', {}, 'dmitry', 403],
  ['a day old', { created_at: new Date(Date.now() - 25 * 60 * 60 * 1000).toISOString() }, 'anna', 409],
  ['without text', { content: '' }, 'anna', 409],
] as const)('refuses to edit a message %s', async (_, fields, who, status) => {
  const { messages, say, state, ...people } = await conversationForTest()
  const { id } = await say(people.anna, 'Да')
  Object.assign(state.messages.get(id)!, fields)
  expect((await people[who].call('PUT', `${messages}/${id}`, { content: 'Нет' })).status).toBe(status)
})
