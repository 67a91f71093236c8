import { randomUUID } from 'node:crypto'
import type { State, User } from '../state'

export interface Friendship {
  id: string
  /** Who asked. */
  user_id: string
  friend_id: string
  status: 'pending' | 'accepted'
  message: string | null
  created_at: string
  accepted_at: string | null
  /** The group each side has put the other into, by user id. */
  groups: Record<string, string | null>
}

/** A friendship as it begins: one person asks another. */
export const newFriendship = (userId: string, friendId: string, message: string | null): Friendship => ({
  id: randomUUID(),
  user_id: userId,
  friend_id: friendId,
  status: 'pending',
  message,
  created_at: new Date().toISOString(),
  accepted_at: null,
  groups: {},
})

/** What stands between two people, whoever asked. */
export const friendshipOf = (state: State, one: string, other: string) =>
  [...state.friendships.values()].find(
    ({ user_id, friend_id }) =>
      (user_id === one && friend_id === other) || (user_id === other && friend_id === one),
  )

export const areFriends = (state: State, one: string, other: string) =>
  friendshipOf(state, one, other)?.status === 'accepted'

/** Whether one of two people wants nothing of the other. */
export const isBlocked = (state: State, one: string, other: string) =>
  state.blocks.some(
    ({ user_id, blocked_id }) =>
      (user_id === one && blocked_id === other) || (user_id === other && blocked_id === one),
  )

/** Whether somebody is there, as another person may know it. */
export const presenceFor = (state: State, viewerId: string, { id, is_online, last_seen }: User) =>
  isBlocked(state, viewerId, id) ? { is_online: false, last_seen: null } : { is_online, last_seen }

/** The other one of a friendship. */
export const friendIn = ({ user_id, friend_id }: Friendship, userId: string) =>
  user_id === userId ? friend_id : user_id

export const friendshipsOf = (state: State, userId: string, status: Friendship['status']) =>
  [...state.friendships.values()].filter(
    friendship =>
      friendship.status === status && (friendship.user_id === userId || friendship.friend_id === userId),
  )

/** How often two people have helped each other. */
export function mutualHelps(state: State, me: string, friend: string) {
  const helps = (helper: string, helped: string) =>
    [...state.requests.values()].filter(
      request => request.status === 'completed' && request.helper_id === helper && request.user_id === helped,
    ).length
  const i_helped_friend = helps(me, friend)
  const friend_helped_me = helps(friend, me)
  return { i_helped_friend, friend_helped_me, total: i_helped_friend + friend_helped_me }
}
