import * as v from 'valibot'
import { anyId, defineContract, eitherCaseObject, lenient, object, wholeNumber } from '@/lib/defineContract'
import { Person } from '@/server/person'

const text = v.fallback(v.optional(v.string()), undefined)

/** A notification as the service sends it. Only the id is certain. */
const AppNotification = eitherCaseObject({
  id: anyId,
  type: text,
  title: text,
  body: text,
  message_key: text,
  message_params: v.optional(v.unknown()),
  /** An object, or its JSON text. */
  data: v.optional(v.unknown()),
  is_read: lenient(v.boolean()),
  created_at: text,
  timestamp: lenient(v.union([v.string(), v.number()])),
  sender: lenient(Person),
})
export type AppNotification = v.InferOutput<typeof AppNotification>

const Notifications = defineContract(
  'NOTIFICATIONS_CONTRACT_INVALID',
  object({
    success: v.literal(true),
    data: v.pipe(
      v.array(AppNotification),
      v.check(items => new Set(items.map(({ id }) => id)).size === items.length),
    ),
    count: wholeNumber,
    unread_count: wholeNumber,
  }),
)

export function parseNotificationsResponse(reply: unknown) {
  const { data: items, count, unread_count: unreadCount } = Notifications.read(reply)
  return { items, count, unreadCount }
}

/** Every function here gives a new state, or the same one when nothing changes. */
export interface NotificationListState {
  readonly items: readonly AppNotification[]
  readonly unreadCount: number
  /** How many are held, which is where the next page begins. */
  readonly offset: number
  readonly hasMore: boolean
}

export const createNotificationListState = (): NotificationListState => ({
  items: [],
  unreadCount: 0,
  offset: 0,
  hasMore: false,
})

const withItems = (
  state: NotificationListState,
  items: readonly AppNotification[],
): NotificationListState => ({
  ...state,
  items,
  offset: items.length,
})

export const isUnread = ({ is_read }: AppNotification) => is_read !== true

/** Adds the page that follows what is held. */
export function applyNotificationPage(
  state: NotificationListState,
  page: readonly AppNotification[],
  { limit }: { limit: number },
): NotificationListState {
  const held = new Map<string, AppNotification>()
  // What has come in meanwhile moves the pages: their ends may overlap.
  for (const item of [...state.items, ...page]) {
    if (!held.has(item.id)) held.set(item.id, item)
  }
  return { ...withItems(state, [...held.values()]), hasMore: page.length >= limit }
}

export const setNotificationUnreadCount = (
  state: NotificationListState,
  count: unknown,
): NotificationListState => ({ ...state, unreadCount: Math.max(0, Number(count) || 0) })

export function markNotificationReadInState(state: NotificationListState, id: string): NotificationListState {
  const read = state.items.find(item => item.id === id && isUnread(item))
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
  const removed = state.items.find(item => item.id === id)
  if (!removed) return state
  const items = state.items.filter(item => item !== removed)
  return setNotificationUnreadCount(withItems(state, items), state.unreadCount - Number(isUnread(removed)))
}
