import { randomUUID } from 'node:crypto'
import { invalid } from './refusal'
import type { Chat, State } from './state'

/** The chat of two people, about a request of theirs or a direct one; it begins when they have none. */
export function openChat(
  state: State,
  participants: [string, string],
  requestId: string | null = null,
): Chat {
  if (participants[0] === participants[1]) throw invalid('Нельзя начать чат с собой')
  const isTheirs = (chat: Chat) =>
    chat.help_request_id === requestId && participants.every(id => chat.participants.includes(id))
  const chat = [...state.chats.values()].find(isTheirs) ?? {
    id: randomUUID(),
    help_request_id: requestId,
    participants,
  }
  state.chats.set(chat.id, chat)
  return chat
}
