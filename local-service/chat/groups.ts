import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { rowsUpTo } from '../fields'
import { allow, find, invalid, notFound } from '../refusal'
import type { Service } from '../service'
import type { State, User } from '../state'
import { enterChat, groupKinds, kinds, newsOf, type GroupChat } from './chat'
import { historyOf } from './messages/message'
import { readGroup } from './messages/reading'
import { groupRoom } from './records'

/** The cities that have a chat, the largest first; their order gives their ids. */
export const cities = [
  { name: 'Москва', region: 'Москва', population: 13_100_000 },
  { name: 'Санкт-Петербург', region: 'Санкт-Петербург', population: 5_600_000 },
  { name: 'Калининград', region: 'Калининградская область', population: 490_000 },
  { name: 'Химки', region: 'Московская область', population: 257_000 },
  { name: 'Советск', region: 'Калининградская область', population: 38_000 },
  { name: 'Черняховск', region: 'Калининградская область', population: 35_000 },
  { name: 'Балтийск', region: 'Калининградская область', population: 33_000 },
  { name: 'Гусев', region: 'Калининградская область', population: 28_000 },
  { name: 'Светлый', region: 'Калининградская область', population: 21_000 },
  { name: 'Зеленоградск', region: 'Калининградская область', population: 17_000 },
].map((city, index) => ({ id: index + 1, ...city }))

type City = (typeof cities)[number]

const Catalogue = v.object({ limit: v.optional(rowsUpTo(100), '100') })
const Choice = v.object({ cityId: v.number(), cityName: v.string() })
const Muting = v.object({ muted: v.boolean() })

/** The rooms of cities, and the one of everybody. */
export function groups(service: Service) {
  const { route, state } = service

  route('GET', '/city-chats/cities', Catalogue, ({ input }) => ({
    count: cities.length,
    data: cities.slice(0, input.limit),
  }))

  route('POST', '/city-chats/join', Choice, ({ user, input }) => {
    const city = cities.find(({ id }) => id === input.cityId)
    if (!city) throw notFound()
    if (city.name !== input.cityName) throw invalid('Проверьте поле cityName')
    const chat = openGroup(state, city)
    joinGroup(service, chat, user)
    return { data: groupRoom(state, chat, user) }
  })

  route('POST', '/global-chats/join', ({ user }) => {
    const chat = openGroup(state)
    joinGroup(service, chat, user)
    return { data: groupRoom(state, chat, user) }
  })

  route('POST', '/city-chats/:id/leave', ({ user, params }) => {
    const chat = find(state.groupChats, params.id)
    if (chat.kind !== 'city') throw notFound()
    allow({ who: true, repeated: !chat.members.includes(user.id) })
    leaveGroup(service, chat, user)
  })

  for (const kind of groupKinds) {
    const { path } = kinds[kind]

    route('GET', `/${path}/my-chats`, ({ user }) => {
      const rooms = groupsOf(state, user)
        .filter(chat => chat.kind === kind)
        .map(chat => groupRoom(state, chat, user))
      const newest = ({ last_message_at, created_at }: (typeof rooms)[number]) =>
        last_message_at ?? created_at
      return { count: rooms.length, data: rooms.sort((a, b) => newest(b).localeCompare(newest(a))) }
    })

    route('PUT', `/${path}/:id/notifications`, Muting, ({ user, params, input: { muted } }) => {
      const chat = enterChat(state, kind, params.id, user)
      const others = chat.muted_by.filter(id => id !== user.id)
      chat.muted_by = muted ? [...others, user.id] : others
      return { chatType: kind, chatId: chat.id, isMuted: muted }
    })
  }
}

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
function joinGroup(service: Service, chat: GroupChat, user: User) {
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
