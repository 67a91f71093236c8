import { asRecord, isRecord } from '@/lib/unknown'

/** A notification as the service sends it. Only the id is certain. */
export interface AppNotification {
  id: string
  type?: string
  title?: string
  body?: string
  message_key?: string
  message_params?: unknown
  /** An object, or its JSON text. */
  data?: unknown
  is_read?: boolean
  created_at?: string
  createdAt?: string
  sender?: { id?: string; full_name?: string; avatar_url?: string | null } | null
}

/** Every function here gives a new state, or the same one when nothing changes. */
export interface NotificationListState {
  readonly items: readonly AppNotification[]
  readonly unreadCount: number
  /** How many are held, which is where the next page begins. */
  readonly offset: number
  readonly hasMore: boolean
  readonly error: 'notifications_load_failed' | null
}

export const createNotificationListState = (): NotificationListState => ({
  items: [],
  unreadCount: 0,
  offset: 0,
  hasMore: false,
  error: null,
})

const withItems = (
  state: NotificationListState,
  items: readonly AppNotification[],
): NotificationListState => ({
  ...state,
  items,
  offset: items.length,
})

const idOf = (item: unknown) => String(asRecord(item).id ?? '').trim()
export const isUnread = ({ is_read }: AppNotification) => is_read !== true

const invalid = () => new TypeError('Invalid notifications response')
const isCount = (value: unknown): value is number => Number.isSafeInteger(value) && Number(value) >= 0

export function parseNotificationsResponse(reply: unknown) {
  const { success, data, count, unread_count: unreadCount } = asRecord(reply)
  if (success !== true || !Array.isArray(data) || !isCount(count) || !isCount(unreadCount)) throw invalid()
  const ids = new Set(data.filter(isRecord).map(idOf).filter(Boolean))
  if (count < data.length || ids.size < data.length) throw invalid()
  return { items: data as readonly AppNotification[], count, unreadCount }
}

export function applyNotificationPage(
  state: NotificationListState,
  page: readonly AppNotification[],
  { limit, append = false }: { limit: number; append?: boolean },
): NotificationListState {
  if (!Array.isArray(page)) throw invalid()
  const named = page.filter(idOf)
  const held = new Map<string, AppNotification>()
  // What has come in meanwhile moves the pages: their ends may overlap.
  for (const item of [...(append ? state.items : []), ...named]) {
    if (!held.has(idOf(item))) held.set(idOf(item), item)
  }
  return {
    ...withItems(state, [...held.values()]),
    hasMore: !(limit > 0) || named.length >= limit,
    error: null,
  }
}

export function markNotificationPageFailed(
  state: NotificationListState,
  { append = false } = {},
): NotificationListState {
  const kept = append ? state : { ...withItems(state, []), hasMore: false }
  return { ...kept, error: 'notifications_load_failed' }
}

export const setNotificationUnreadCount = (
  state: NotificationListState,
  count: unknown,
): NotificationListState => ({ ...state, unreadCount: Math.max(0, Number(count) || 0) })

export function markNotificationReadInState(state: NotificationListState, id: string): NotificationListState {
  const read = state.items.find(item => idOf(item) === String(id) && isUnread(item))
  if (!read) return state
  const items = state.items.map(item => (item === read ? { ...item, is_read: true } : item))
  return setNotificationUnreadCount(withItems(state, items), state.unreadCount - 1)
}

export const markAllNotificationsReadInState = (state: NotificationListState): NotificationListState => ({
  ...state,
  items: state.items.map(item => (isUnread(item) ? { ...item, is_read: true } : item)),
  unreadCount: 0,
})

export function removeNotificationFromState(state: NotificationListState, id: string): NotificationListState {
  const removed = state.items.find(item => idOf(item) === String(id))
  if (!removed) return state
  const items = state.items.filter(item => item !== removed)
  return setNotificationUnreadCount(withItems(state, items), state.unreadCount - Number(isUnread(removed)))
}
