import * as v from 'valibot'
import { enterChat, groupKinds, kinds } from '../../chats/chat'
import { groupsOf, joinGroup, leaveGroup, openGroup } from '../../chats/groups'
import { groupRoom } from '../../chats/records'
import { cities } from '../../cities'
import { rowsUpTo } from '../../fields'
import { allow, find, invalid, notFound } from '../../refusal'
import type { Service } from '../../service'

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
