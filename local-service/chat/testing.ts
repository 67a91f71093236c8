import { serviceForTest } from '../testing'
import { kinds, type ChatKind } from './chat'

/** Anna and Dmitry with an empty chat of this kind, which both have open. */
export async function conversationForTest(kind: ChatKind = 'direct') {
  const service = await serviceForTest()
  const [anna, dmitry] = [await service.join('anna'), await service.join('dmitry')]
  async function open(one: typeof anna, other: typeof anna): Promise<string> {
    const ways = {
      direct: ['/chats', { participantId: other.id }],
      city: ['/city-chats/join', { cityId: 5, cityName: 'Советск' }],
      global: ['/global-chats/join'],
    } as const
    const [path, wish] = ways[kind]
    return (await one.call('POST', path, wish)).body.data.id
  }
  await open(dmitry, anna)
  const id = await open(anna, dmitry)
  service.state.messages.clear()

  const { path, prefix, idOfEvent } = kinds[kind]
  const about = { [idOfEvent]: id }
  for (const person of [anna, dmitry]) await person.emit(`${prefix}:join`, about)
  for (const person of [anna, dmitry]) await person.heard()

  /** Sends a message and gives its record. */
  async function say(who: typeof anna, draft: object | string) {
    const body = typeof draft === 'string' ? { content: draft } : draft
    const reply = await who.call('POST', `/${path}/${id}/messages`, body)
    return reply.body.data ?? reply
  }
  return {
    ...service,
    anna,
    dmitry,
    id,
    chat: `/${path}/${id}`,
    messages: `/${path}/messages`,
    prefix,
    about,
    say,
  }
}
