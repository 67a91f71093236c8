import { expect, it } from 'vitest'
import { plantGroup, serviceForTest } from '../../testing'

const people = ['anna', 'olga'] as const

/** Two people with a chat of this kind that both have open. */
async function conversation(kind: 'direct' | 'city' | 'global') {
  const { state, join, ...rest } = await serviceForTest()
  const [anna, olga] = [await join(people[0]), await join(people[1])]
  const kinds = {
    direct: { path: 'chats', prefix: 'chat', field: 'chatId' },
    city: { path: 'city-chats', prefix: 'city_chat', field: 'cityChatId' },
    global: { path: 'global-chats', prefix: 'global_chat', field: 'globalChatId' },
  } as const
  const { path, prefix, field } = kinds[kind]
  if (kind !== 'direct') plantGroup(state, kind, [anna.id, olga.id])
  const id =
    kind === 'direct' ? (await anna.call('POST', '/chats', { participantId: olga.id })).body.chatId : kind
  const about = { [field]: id }
  for (const person of [anna, olga]) await person.emit(`${prefix}:join`, about)
  const messages = `/${path}/${id}/messages`
  for (const person of [anna, olga]) await person.heard()
  return { ...rest, state, anna, olga, id, path, prefix, about, messages }
}

it.each(['direct', 'city', 'global'] as const)('a message of a %s chat arrives once', async kind => {
  const { anna, olga, prefix, about, messages } = await conversation(kind)

  const draft = { content: 'Еду!', client_msg_id: 'a1' }
  const { data } = (await anna.call('POST', messages, draft)).body
  const again = (await anna.call('POST', messages, draft)).body.data

  expect(again).toEqual(data)
  expect(data).toMatchObject({ ...draft, message_type: 'text', sender: { id: anna.id }, is_read: false })
  const told = [`${prefix}:newMessage`, { ...about, message: data }]
  const listed = [`${prefix}:listChanged`, { ...about, change: 'message_created', message: data }]
  const expected = kind === 'direct' ? [told] : [told, listed]
  expect(await olga.heard()).toEqual(expected)
  expect(await anna.heard()).toEqual(expected)
})
