import { randomUUID } from 'node:crypto'
import type { City } from '../cities'
import type { Service } from '../service'
import type { State, User } from '../state'
import { kinds, newsOf, type GroupChat } from './chat'
import { historyOf } from './message'
import { readGroup } from './reading'

/** The room of a city, or without one that of everybody. Whoever comes first opens it. */
export function openGroup(state: State, city?: City): GroupChat {
  const about = city && { city_id: String(city.id), city_name: city.name }
  const existing = [...state.groupChats.values()].find(chat => chat.city_id === about?.city_id)
  if (existing) return existing

  const chat: GroupChat = {
    id: randomUUID(),
    kind: city ? 'city' : 'global',
    ...about,
    members: [],
    muted_by: [],
    pinned_message_id: null,
    created_at: new Date().toISOString(),
  }
  state.groupChats.set(chat.id, chat)
  return chat
}

export const groupsOf = (state: State, user: User) =>
  [...state.groupChats.values()].filter(({ members }) => members.includes(user.id))

/** Whoever becomes a member has nothing to catch up on. */
export function joinGroup(service: Service, chat: GroupChat, user: User) {
  if (chat.members.includes(user.id)) return
  chat.members.push(user.id)
  tellMembers(service, chat)
  const newest = historyOf(service.state, chat).at(-1)
  if (newest) readGroup(service, chat, user, newest)
}

/** Whoever leaves hears nothing more, on none of their devices. */
export function leaveGroup(service: Service, chat: GroupChat, user: User) {
  chat.members = chat.members.filter(id => id !== user.id)
  chat.muted_by = chat.muted_by.filter(id => id !== user.id)
  service.live.closeRoom(user.id, chat.id)
  tellMembers(service, chat)
}

function tellMembers({ live }: Service, chat: GroupChat) {
  const news = newsOf(chat, { participantsCount: chat.members.length })
  live.toMany(chat.members, `${kinds[chat.kind].prefix}:participantsCount`, news)
}

/** How many people are there. */
export const onlineCount = (state: State) => [...state.users.values()].filter(user => user.is_online).length

/** Whoever has the chat of everybody open sees it change. */
export function tellOnlineCount({ state, live }: Pick<Service, 'state' | 'live'>) {
  for (const { id, kind } of state.groupChats.values()) {
    if (kind === 'global') live.toRoom(id, 'global_chat:onlineCount', onlineCount(state))
  }
}
