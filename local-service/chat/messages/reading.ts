/*
 * Records what people have read or received and tells the others. Direct chats keep a status on
 * each message, while groups keep one mark per member, holding the time of the newest message
 * seen. Both kinds change the shared state first and then count and announce, so the numbers sent
 * out already include the change.
 */
import * as v from 'valibot'
import type { Service } from '../../service'
import type { User } from '../../state'
import { enterChat, groupKinds, kinds, newsOf, type DirectChat, type GroupChat } from '../chat'
import { findMessage, readKey, unreadBy, type Message } from './message'

/** Messages that somebody has seen. */
export const Seen = v.object({
  messageIds: v.pipe(v.array(v.string()), v.minLength(1), v.maxLength(100)),
})
/** The newest message of a group that somebody has seen. */
export const Mark = v.object({ messageId: v.string() })

export function reading(service: Service) {
  const { route, state } = service

  route('POST', '/chats/:id/read', Seen, ({ user, params, input }) =>
    readMessages(service, enterChat(state, 'direct', params.id, user), user, input.messageIds),
  )

  for (const kind of groupKinds) {
    route('POST', `/${kinds[kind].path}/:id/read`, Mark, ({ user, params, input }) => {
      const chat = enterChat(state, kind, params.id, user)
      readGroup(service, chat, user, findMessage(state, chat, input.messageId))
      return { notification: { chat_id: chat.id, unread_count: unreadBy(state, chat, user.id) } }
    })
  }
}

/** What somebody has seen of the other person's messages. */
export function readMessages({ state, live }: Service, chat: DirectChat, reader: User, ids: string[]) {
  const asked = messagesOfOther(state, chat, reader, ids)
  // Messages read earlier keep their read_at and aren't announced again, yet the answer still
  // lists them, so a repeated request succeeds.
  const unread = asked.filter(message => message.status !== 'read')
  const readAt = markRead(unread)

  // Must follow markRead: counted earlier, the messages just read would still be included, and the
  // notifications would never be cleared by the last of them.
  const about = { readBy: reader.id, readAt, unreadMessageCount: unreadBy(state, chat, reader.id) }
  if (about.unreadMessageCount === 0) readNews(state, chat, reader)
  if (unread.length > 0) {
    live.toMany(chat.members, 'chat:read', newsOf(chat, { ...about, messageIds: idsOf(unread) }))
  }
  return { chatId: chat.id, ...about, messageIds: idsOf(asked) }
}

/** Whoever has read the messages needn't be told of them. */
function readNews(state: Service['state'], chat: DirectChat, reader: User) {
  for (const notification of state.notifications.values()) {
    const { user_id, type, data } = notification
    // Notifications about the chat of a help request carry the request's id in place of the
    // chat's, so both sides of the comparison fall back in a matching way.
    const isAbout = (data.chat_id ?? data.help_request_id) === (chat.help_request_id ?? chat.id)
    if (user_id === reader.id && type === 'new_message' && isAbout) notification.is_read = true
  }
}

/**
 * Changes the stored messages themselves and gives them one common time. That time is returned
 * even for an empty list.
 */
export function markRead(messages: Message[]) {
  const read_at = new Date().toISOString()
  for (const message of messages) Object.assign(message, { status: 'read', read_at })
  return read_at
}

/** That messages of the other person have reached somebody's device. */
export function deliverMessages({ state, live }: Service, chat: DirectChat, receiver: User, ids: string[]) {
  // Taking only messages with status 'sent' keeps a late confirmation from turning 'read' back
  // into 'delivered'.
  const delivered = messagesOfOther(state, chat, receiver, ids).filter(({ status }) => status === 'sent')
  if (delivered.length === 0) return
  for (const message of delivered) message.status = 'delivered'
  live.toRoom(chat.id, 'chat:delivered', newsOf(chat, { messageIds: idsOf(delivered) }))
}

/**
 * Repeated ids count once. Unknown ids, deleted messages, the user's own and those of other chats
 * are dropped silently instead of failing the whole request.
 */
const messagesOfOther = (state: Service['state'], chat: DirectChat, user: User, ids: string[]) =>
  [...new Set(ids)]
    .map(id => state.messages.get(id))
    .filter(message => message !== undefined)
    .filter(message => message.chat_id === chat.id && message.sender_id !== user.id && !message.is_deleted)

const idsOf = (messages: Message[]) => messages.map(message => message.id)

/** Moves somebody's mark in a group to a message. It never goes back: clients also send older ones. */
export function readGroup({ state, live }: Service, chat: GroupChat, reader: User, newest: Message) {
  const { created_at: read_at } = newest
  const key = readKey(chat, reader.id)
  // ISO times sort as strings, and a missing mark reads as '', which is below any time, so the
  // first mark is always set. An equal time stops here too: marking the same message twice sends
  // no second event.
  if (read_at <= (state.groupReads.get(key)?.read_at ?? '')) return
  state.groupReads.set(key, { chat_id: chat.id, user_id: reader.id, read_at })
  const news = newsOf(chat, { readBy: reader.id, readAt: read_at })
  live.toRoomAnd(chat.id, reader.id, `${kinds[chat.kind].prefix}:read`, news)
}
