import { searchable } from '@/lib/searchable'
import { isRecord } from '@/lib/unknown'
import type { ChatMessage } from '@/server/device/chatMessages'
import { parseTime, writtenAt } from '@/server/device/chatMessages'
import { filesOf } from '@/server/live/incomingChatMessage'
import type { HelpRequest } from '@/requests/helpRequest'
import { getProblemTypeName } from '@/shell/problemNames'
import type { Partner } from '../twoPeople/partner'
import t from './listsTexts'

export type ChatListKind = 'request' | 'direct' | 'city' | 'global'

/** A chat as the lists show it. What the service leaves out is left out. */
export interface ChatListItem {
  id: string
  /** Of two people the other one. */
  otherUser?: Partner | null
  helpRequest?: (Pick<HelpRequest, 'id'> & Partial<HelpRequest>) | null
  city_name?: string
  lastMessage?: ChatMessage | null
  last_message_at?: string | null
  created_at?: string
  unread_count: number
  isPinned?: boolean
  isMuted?: boolean
}

/** Counts come from several places, not all of them numbers. */
export function normalizeUnreadCount(told: unknown): number {
  const count = Math.trunc(Number(told))
  return Number.isFinite(count) && count > 0 ? count : 0
}

/** The chats of a list, whatever the service or the device tells of each. */
export function readChatRows(rows: unknown): ChatListItem[] {
  if (!Array.isArray(rows)) throw new TypeError('CHAT_LIST_INVALID')
  return rows
    .filter(row => isRecord(row) && row.id)
    .map(({ lastMessage, ...row }) => ({
      ...row,
      id: String(row.id),
      unread_count: normalizeUnreadCount(row.unread_count),
      ...(isRecord(lastMessage) && { lastMessage: { ...lastMessage, ...filesOf(lastMessage) } }),
    }))
}

export const chatDisplayName = ({ city_name, otherUser }: ChatListItem): string =>
  city_name || otherUser?.full_name?.trim() || t('userFallback')

/** When something was last said there, in milliseconds; NaN where nobody knows. */
export const chatListActivityTime = ({ lastMessage, last_message_at, created_at }: ChatListItem): number =>
  (lastMessage && writtenAt(lastMessage)) || parseTime(last_message_at) || parseTime(created_at)

export const sumUnreadCounts = (...lists: (readonly ChatListItem[])[]): number =>
  lists.flat().reduce((sum, { unread_count }) => sum + unread_count, 0)

/**
 * The ids under which notices know the fully read chats: the request's id, if there is one. A request with two helpers
 * has two chats, and counts once both are read.
 */
export function idsOfReadChats(rows: readonly ChatListItem[]): string[] {
  const idOf = ({ id, helpRequest }: ChatListItem) => helpRequest?.id ?? id
  const unread = rows.filter(({ unread_count }) => unread_count > 0).map(idOf)
  return rows.map(idOf).filter(id => !unread.includes(id))
}

/** The chats in whose names, last words or kind of trouble the text stands. */
export function findChats(rows: readonly ChatListItem[], search: string): readonly ChatListItem[] {
  const text = searchable(search)
  const wordsOf = ({ otherUser, city_name, helpRequest, lastMessage }: ChatListItem) =>
    [
      otherUser?.full_name,
      city_name,
      helpRequest?.problem_type,
      helpRequest && getProblemTypeName(helpRequest.problem_type),
      lastMessage?.content,
    ].join('\n')
  return text ? rows.filter(row => searchable(wordsOf(row)).includes(text)) : rows
}
