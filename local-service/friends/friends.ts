import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { findPerson, person } from '../accounts/people'
import { partnerStatus } from '../chat/records'
import { readPhone } from '../fields'
import { allow, alreadyDone, find, forbidden, invalid, notFound } from '../refusal'
import { newestFirst } from '../requests/records'
import type { Service } from '../service'
import type { State, User } from '../state'
import {
  friendIn,
  friendshipOf,
  friendshipsOf,
  isBlocked,
  mutualHelps,
  newFriendship,
  type Friendship,
} from './friendships'

const mostFound = 20

const Ask = v.object({
  friend_id: v.string(),
  message: v.nullish(v.pipe(v.string(), v.trim(), v.maxLength(500)), null),
})
const Search = v.object({ query: v.pipe(v.string(), v.trim()) })
const Group = v.object({ group_name: v.nullable(v.pipe(v.string(), v.trim(), v.maxLength(50))) })

export function friends(service: Service) {
  const { route, state, live, notify } = service

  const pending = (user: User, side: 'user_id' | 'friend_id') =>
    newestFirst(friendshipsOf(state, user.id, 'pending')).filter(friendship => friendship[side] === user.id)

  route('GET', '/friends', ({ user }) => {
    const data = newestFirst(friendshipsOf(state, user.id, 'accepted')).map(friendship => {
      const { id, accepted_at, groups } = friendship
      const friend = find(state.users, friendIn(friendship, user.id))
      const { is_online, last_seen, is_available_to_help } = friend
      return {
        id,
        friendship_id: id,
        group_name: groups[user.id] ?? null,
        accepted_at,
        friend: { ...person(friend), is_online, last_seen, is_available_to_help },
      }
    })
    return { count: data.length, data }
  })

  route('GET', '/friends/count', ({ user }) => ({
    data: {
      friends: friendshipsOf(state, user.id, 'accepted').length,
      pending_requests: pending(user, 'friend_id').length,
    },
  }))

  route('GET', '/friends/requests/pending', ({ user }) => {
    const data = pending(user, 'friend_id').map(({ id, message, created_at, user_id }) => {
      const sender = find(state.users, user_id)
      const { total_helps_given } = sender
      return { id, message, created_at, sender: { ...person(sender), total_helps_given } }
    })
    return { count: data.length, data }
  })

  route('GET', '/friends/requests/sent', ({ user }) => {
    const data = pending(user, 'user_id').map(({ id, user_id, friend_id, status }) => ({
      id,
      user_id,
      friend_id,
      status,
      receiver: person(find(state.users, friend_id)),
    }))
    return { count: data.length, data }
  })

  route('GET', '/friends/search', Search, ({ user, input }) => ({
    data: search(state, user, input.query).map(found => {
      const friendship = friendshipOf(state, user.id, found.id)
      return {
        ...person(found),
        total_helps_given: found.total_helps_given,
        is_available_to_help: found.is_available_to_help,
        friendship_status: friendship?.status ?? null,
        is_request_sender: friendship?.user_id === user.id,
      }
    }),
  }))

  function accept(friendship: Friendship) {
    Object.assign(friendship, { status: 'accepted', accepted_at: new Date().toISOString() })
    const friend = find(state.users, friendship.friend_id)
    live.to(friendship.user_id, 'friend_request_accepted', { friend: person(friend) })
    notify(friendship.user_id, 'friend_accepted', { sender: friend, data: { user_id: friend.id } })
  }

  function ask(user: User, friend: User, message: string | null) {
    const friendship = newFriendship(user.id, friend.id, message)
    state.friendships.set(friendship.id, friendship)
    live.to(friend.id, 'friend_request_received', { sender: person(user) })
    notify(friend.id, 'friend_request', { sender: user, data: { user_id: user.id } })
    return friendship
  }

  route('POST', '/friends/request', Ask, ({ user, input }) => {
    const friend = findPerson(state, input.friend_id)
    if (friend === user) throw invalid('Нельзя добавить в друзья себя')
    if (isBlocked(state, user.id, friend.id)) throw forbidden()

    const existing = friendshipOf(state, user.id, friend.id)
    const bothAsked = existing?.status === 'pending' && existing.user_id === friend.id
    if (existing && !bothAsked) throw alreadyDone()
    if (bothAsked) accept(existing)
    const { id, user_id, friend_id, status } = existing ?? ask(user, friend, input.message)
    // One screen learns from these words that it has a new friend.
    const message = bothAsked ? 'Вы теперь друзья' : 'Запрос отправлен'
    return { message, data: { id, user_id, friend_id, status } }
  })

  route('POST', '/friends/:id/accept', ({ user, params }) => {
    const friendship = find(state.friendships, params.id)
    allow({ who: friendship.friend_id === user.id, repeated: friendship.status === 'accepted' })
    accept(friendship)
  })

  route('POST', '/friends/:id/reject', ({ user, params }) => {
    const friendship = find(state.friendships, params.id)
    allow({ who: friendship.friend_id === user.id, when: friendship.status === 'pending' })
    state.friendships.delete(friendship.id)
  })

  function ownFriendship(user: User, id: string | undefined) {
    const friendship = find(state.friendships, id)
    allow({ who: [friendship.user_id, friendship.friend_id].includes(user.id) })
    return friendship
  }

  route('DELETE', '/friends/:id', ({ user, params }) => {
    state.friendships.delete(ownFriendship(user, params.id).id)
  })

  route('PUT', '/friends/:id/group', Group, ({ user, params, input }) => {
    ownFriendship(user, params.id).groups[user.id] = input.group_name || null
  })

  route('GET', '/friends/:id/stats', ({ user, params }) => {
    const friend = find(state.users, params.id)
    const friendship = friendshipOf(state, user.id, friend.id)
    if (friendship?.status !== 'accepted') throw notFound()
    return {
      data: {
        friendship_since: friendship.accepted_at,
        mutual_helps: mutualHelps(state, user.id, friend.id),
      },
    }
  })

  const blockOf = (user: User, id: string | undefined) =>
    state.blocks.find(block => block.user_id === user.id && block.blocked_id === id)

  /** From now on the two see whether the other is there, or no longer do. */
  function tellPresence(one: User, other: User) {
    live.to(one.id, 'chat:partnerStatus', partnerStatus(state, other, one.id))
    live.to(other.id, 'chat:partnerStatus', partnerStatus(state, one, other.id))
  }

  route('POST', '/friends/:id/block', ({ user, params }) => {
    const other = find(state.users, params.id)
    if (other === user) throw invalid('Нельзя заблокировать себя')
    const friendship = friendshipOf(state, user.id, other.id)
    if (friendship) state.friendships.delete(friendship.id)
    if (!blockOf(user, other.id)) {
      state.blocks.push({ id: randomUUID(), user_id: user.id, blocked_id: other.id })
      tellPresence(user, other)
    }
  })

  route('POST', '/friends/:id/unblock', ({ user, params }) => {
    const block = blockOf(user, params.id)
    if (!block) return
    state.blocks.splice(state.blocks.indexOf(block), 1)
    tellPresence(user, find(state.users, block.blocked_id))
  })

  route('GET', '/friends/blocked', ({ user }) => {
    const mine = state.blocks.filter(block => block.user_id === user.id)
    const data = mine.map(({ id, blocked_id }) => {
      const { full_name } = find(state.users, blocked_id)
      return { id, blocked_user: { id: blocked_id, full_name } }
    })
    return { data: { data } }
  })
}

/** People by a part of their name or by their whole phone number. */
function search(state: State, user: User, query: string) {
  if (query.length < 2) return []
  const name = query.toLowerCase()
  const phone = readPhone(query)
  return [...state.users.values()]
    .filter(found => found !== user && found.is_active && !isBlocked(state, user.id, found.id))
    .filter(found => found.full_name.toLowerCase().includes(name) || found.phone === phone)
    .slice(0, mostFound)
}
