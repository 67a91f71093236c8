import { person } from '../accounts/people'
import { presenceFor } from '../friends/friendships'
import { premiumStatus } from '../profile/premium'
import { find } from '../refusal'
import { requestRecord } from '../requests/records'
import type { State, User } from '../state'
import { partnerIn, type Chat, type DirectChat, type GroupChat } from './chat'
import { historyOf, messageRecord, messageRecords, unreadBy } from './messages/message'

// Chats, as one of their members sees them.

/** Somebody to write with. */
export function partner(state: State, userId: string, viewer: User) {
  const user = find(state.users, userId)
  const { is_available_to_help, is_verified } = user
  const premium_status = premiumStatus(user)
  const presence = presenceFor(state, viewer.id, user)
  return { ...person(user), ...presence, is_available_to_help, premium_status, is_verified }
}

/** Whether the other person is there, as an open chat shows it. */
export const partnerStatus = (state: State, partner: User, viewerId: string) => ({
  partnerId: partner.id,
  ...presenceFor(state, viewerId, partner),
})

export function pinOf(state: State, { pinned_message_id }: Chat) {
  const pinned = state.messages.get(pinned_message_id ?? '')
  return { pinnedMessageId: pinned_message_id, pinnedMessage: pinned ? messageRecord(state, pinned) : null }
}

const ownMarks = ({ sides }: DirectChat, user: User) => ({
  isPinned: sides[user.id]!.pinned,
  isMuted: sides[user.id]!.muted,
})

/** The open chat of two people. */
export function directChat(state: State, chat: DirectChat, viewer: User) {
  const { id, help_request_id, created_at } = chat
  const request = state.requests.get(help_request_id ?? '')
  return {
    id,
    help_request_id,
    created_at,
    participants: chat.members.map(member => partner(state, member, viewer)),
    ...ownMarks(chat, viewer),
    ...pinOf(state, chat),
    ...(request && { helpRequest: requestRecord(state, request, viewer.id) }),
  }
}

/** What a chat of two people shows when it is opened. */
export const newestMessages = (state: State, chat: DirectChat) =>
  messageRecords(state, historyOf(state, chat).slice(-100))

/** The newest message, which the lists of chats show and sort by. */
function lastMessage(state: State, chat: Chat) {
  const last = historyOf(state, chat).at(-1)
  return {
    lastMessage: last ? { ...messageRecord(state, last), createdAt: last.created_at } : null,
    last_message_at: last?.created_at ?? null,
  }
}

/** A chat of two people in a list. */
export function chatRow(state: State, chat: DirectChat, viewer: User) {
  const { id, help_request_id, created_at, members } = chat
  return {
    id,
    help_request_id,
    created_at,
    participants: members.map(member => person(find(state.users, member))),
    otherUser: partner(state, partnerIn(chat, viewer.id), viewer),
    helpRequest: requestOfRow(state, help_request_id, viewer),
    ...lastMessage(state, chat),
    unread_count: unreadBy(state, chat, viewer.id),
    ...ownMarks(chat, viewer),
  }
}

/** Null also when it has been deleted. */
function requestOfRow(state: State, requestId: string | null, viewer: User) {
  const request = state.requests.get(requestId ?? '')
  if (!request) return null
  const { id, problem_type, status, user_id, helper_id } = request
  const helper = helper_id && partner(state, helper_id, viewer)
  return { id, problem_type, status, user: partner(state, user_id, viewer), helper }
}

/** The room of a group, in lists and when it is open. */
export function groupRoom(state: State, chat: GroupChat, viewer: User) {
  const { id, city_id, city_name, created_at, members, muted_by } = chat
  const isMuted = muted_by.includes(viewer.id)
  return {
    id,
    ...(chat.kind === 'city' && { city_id, city_name }),
    participants_count: members.length,
    messages_count: historyOf(state, chat).length,
    isMuted,
    notifications_muted: isMuted,
    ...pinOf(state, chat),
    created_at,
    ...lastMessage(state, chat),
    unread_count: unreadBy(state, chat, viewer.id),
  }
}
