import type { State } from '../state'
import { serviceForTest } from '../testing'
import { kinds, type ChatKind, type GroupKind } from './chat'

/** The room of a group, under the name of its kind. */
export function plantGroup(state: State, kind: GroupKind, members: string[]) {
  const chat = { id: kind, kind, members, muted_by: [], pinned_message_id: null }
  const city = kind === 'city' ? { city_id: '3', city_name: 'Калининград' } : {}
  state.groupChats.set(kind, { ...chat, ...city, created_at: new Date().toISOString() })
}

/** Anna and Dmitry with an empty chat of this kind, which both have open. */
export async function conversationForTest(kind: ChatKind = 'direct') {
  const service = await serviceForTest()
  const [anna, dmitry] = [await service.join('anna'), await service.join('dmitry')]
  let id: string = kind
  if (kind === 'direct') {
    id = (await anna.call('POST', '/chats', { participantId: dmitry.id })).body.chatId
    service.state.messages.clear()
  } else plantGroup(service.state, kind, [anna.id, dmitry.id])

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
