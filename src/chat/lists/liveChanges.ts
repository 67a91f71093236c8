import { asRecord } from '@/lib/unknown'
import { mergePresenceIntoUser, type PresenceSnapshot } from '@/friends/presence/userPresenceCore'
import { parseTime, senderIdOf, writtenAt, type ChatMessage } from '@/server/device/chatMessages'
import { normalizeIncomingChatMessage } from '@/server/live/incomingChatMessage'
import { chatListActivityTime, type ChatListItem } from './chatList'

/* What live events make of a list of chats. Null: only the service can tell what has become of it. */

type Rows = ChatListItem[]

const change = (rows: Rows, changed: ChatListItem) => rows.map(row => (row.id === changed.id ? changed : row))

/** A message counts once, also when it comes again or late. */
export function applyListMessage(
  rows: Rows,
  chatId: string | undefined,
  message: ChatMessage,
  me: string | null | undefined,
): Rows | null {
  const row = rows.find(({ id }) => id === String(chatId))
  if (!row || !message.id) return null
  const { lastMessage: last, unread_count } = row
  const isKnown = last && (String(last.id) === String(message.id) || writtenAt(last) > writtenAt(message))
  if (isKnown) return rows
  const sender = senderIdOf(message)
  // Nobody has to read what the system notes, such as a call that has just ended.
  const isNews = sender !== undefined && sender !== me && message.message_type !== 'system'
  return change(rows, { ...row, lastMessage: message, unread_count: unread_count + (isNews ? 1 : 0) })
}

/** What has happened in a room of many. What was said before a deleted message isn't known here. */
export function applyGroupListChange(rows: Rows, event: unknown, me: string | null | undefined): Rows | null {
  const { change: kind } = asRecord(event)
  const { chatId, message } = normalizeIncomingChatMessage(event)
  const isListed = rows.some(({ id }) => id === String(chatId))
  if (!isListed || kind === 'message_deleted') return null
  return kind === 'message_created' ? applyListMessage(rows, chatId, message, me) : rows
}

/** What the person has read, here or on another device. */
export function applyListRead(rows: Rows, event: unknown, me: string | null | undefined): Rows | null {
  const { readBy, readAt, unreadMessageCount: left, ...told } = asRecord(event)
  const chatId = told.chatId ?? told.cityChatId ?? told.globalChatId
  const row = rows.find(({ id }) => id === String(chatId))
  if (!row || String(readBy) !== me) return rows
  const { lastMessage } = row
  const hasNews =
    lastMessage && senderIdOf(lastMessage) !== me && chatListActivityTime(row) > parseTime(readAt)
  if (hasNews || !Number.isInteger(left) || Number(left) < 0) return null
  return change(rows, { ...row, unread_count: Number(left) })
}

/** A room has one mark: up to there all is read. */
export const applyGroupListRead = (rows: Rows, event: unknown, me: string | null | undefined): Rows | null =>
  applyListRead(rows, { ...asRecord(event), unreadMessageCount: 0 }, me)

/** Who is here and who isn't. */
export const applyListPresence = (rows: Rows, snapshot: PresenceSnapshot | null): Rows =>
  rows.map(row => {
    const otherUser = row.otherUser && mergePresenceIntoUser(row.otherUser, snapshot)
    return otherUser === row.otherUser ? row : { ...row, otherUser }
  })
