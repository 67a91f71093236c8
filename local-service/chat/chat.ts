import { randomUUID } from 'node:crypto'
import { isBlocked } from '../friends/friendships'
import { find, forbidden, invalid, notFound } from '../refusal'
import type { State, User } from '../state'

/** In what the kinds of chat differ for whoever speaks with the service. */
export const kinds = {
  direct: { path: 'chats', prefix: 'chat', idOfRecord: 'chat_id', idOfEvent: 'chatId' },
  city: { path: 'city-chats', prefix: 'city_chat', idOfRecord: 'city_chat_id', idOfEvent: 'cityChatId' },
  global: {
    path: 'global-chats',
    prefix: 'global_chat',
    idOfRecord: 'global_chat_id',
    idOfEvent: 'globalChatId',
  },
} as const

export type ChatKind = keyof typeof kinds
export type GroupKind = Exclude<ChatKind, 'direct'>

export const groupKinds = ['city', 'global'] as const
export const chatKinds = ['direct', ...groupKinds] as const

interface AnyChat {
  id: string
  members: string[]
  pinned_message_id: string | null
  created_at: string
}

/** What each of two people has made of their chat for themselves. */
interface Side {
  pinned: boolean
  muted: boolean
  deleted: boolean
  visited_at: string | null
}

/** The chat of two people, about a request of theirs or a direct one. */
export interface DirectChat extends AnyChat {
  kind: 'direct'
  help_request_id: string | null
  members: [string, string]
  /** By user id. */
  sides: Record<string, Side>
}

/** The chat of a city, or of everybody. */
export interface GroupChat extends AnyChat {
  kind: GroupKind
  muted_by: string[]
  city_id?: string
  city_name?: string
}

export type Chat = DirectChat | GroupChat
export type ChatOf<Kind extends ChatKind> = Kind extends 'direct' ? DirectChat : GroupChat

/** The chat of two people about this request, or the direct one; it begins when they have none. */
export function openChat(
  state: State,
  members: [string, string],
  help_request_id: string | null = null,
): DirectChat {
  if (members[0] === members[1]) throw invalid('Нельзя начать чат с собой')
  const isTheirs = (chat: DirectChat) =>
    chat.help_request_id === help_request_id && members.every(id => chat.members.includes(id))
  const existing = [...state.chats.values()].find(isTheirs)
  if (existing) return existing

  const untouched = { pinned: false, muted: false, deleted: false, visited_at: null }
  const chat: DirectChat = {
    id: randomUUID(),
    kind: 'direct',
    help_request_id,
    members,
    pinned_message_id: null,
    created_at: new Date().toISOString(),
    sides: Object.fromEntries(members.map(id => [id, { ...untouched }])),
  }
  state.chats.set(chat.id, chat)
  return chat
}

/** The direct chat that somebody opens with another person; it comes back into their lists. */
export function openDirectChat(state: State, user: User, partner: User): DirectChat {
  if (isBlocked(state, user.id, partner.id)) throw forbidden()
  const chat = openChat(state, [user.id, partner.id])
  chat.sides[user.id]!.deleted = false
  return chat
}

/** The chat that somebody reads or writes in, or the refusal. */
export function enterChat<Kind extends ChatKind>(
  state: State,
  kind: Kind,
  id: string | undefined,
  user: User,
): ChatOf<Kind> {
  const chat: Chat = find<Chat>(kind === 'direct' ? state.chats : state.groupChats, id)
  if (!isOfKind(chat, kind)) throw notFound()
  if (!chat.members.includes(user.id) || isShut(state, chat)) throw forbidden()
  return chat
}

const isOfKind = <Kind extends ChatKind>(chat: Chat, kind: Kind): chat is ChatOf<Kind> => chat.kind === kind

/** Blocking shuts the direct chat of two people. What they have agreed about a request goes on. */
const isShut = (state: State, chat: Chat) =>
  chat.kind === 'direct' && chat.help_request_id === null && isBlocked(state, ...chat.members)

/** The other one of two people. */
export const partnerIn = ({ members: [one, other] }: DirectChat, userId: string) =>
  one === userId ? other : one

/** Everybody whom somebody can write with, each once. */
export const partnersOf = (state: State, userId: string) =>
  new Set(
    [...state.chats.values()]
      .filter(chat => chat.members.includes(userId) && !isShut(state, chat))
      .map(chat => partnerIn(chat, userId)),
  )

/** What an event of a chat tells: the id of the chat stands where those of its kind have it. */
export const newsOf = ({ kind, id }: Chat, news: object) => ({ [kinds[kind].idOfEvent]: id, ...news })
