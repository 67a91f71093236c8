import { expect, it } from 'vitest'
import {
  applyNotificationPage,
  createNotificationListState,
  markAllNotificationsReadInState,
  markNotificationReadInState,
  parseNotificationsResponse,
  removeNotificationFromState,
  setNotificationUnreadCount,
} from './notificationList'

const reply = { success: true, data: [{ id: 'a' }, { id: 7 }], count: 1, unread_count: 3 }

it('reads whatever can be read of a notification that has an id', () => {
  const data = [{ id: 'a', title: null, createdAt: '2026-12-23', data: '{}', sender: 'Анна' }, { id: 7 }]
  expect(parseNotificationsResponse({ ...reply, data })).toEqual({
    items: [{ id: 'a', created_at: '2026-12-23', data: '{}' }, { id: '7' }],
    count: 1,
    unreadCount: 3,
  })
})
it.each([
  ['nothing', null],
  ['a refusal', { ...reply, success: 1 }],
  ['no list', { ...reply, data: {} }],
  ['a broken count', { ...reply, unread_count: '3' }],
  ['an item without an id', { ...reply, data: [{ id: ' ' }] }],
  ['an item twice', { ...reply, data: [{ id: 7 }, { id: '7' }] }],
  ['an item that is none', { ...reply, data: ['a'] }],
])('refuses %s', (_, broken) =>
  expect(() => parseNotificationsResponse(broken)).toThrow('NOTIFICATIONS_CONTRACT_INVALID'),
)

const list = setNotificationUnreadCount(
  applyNotificationPage(createNotificationListState(), [{ id: 'a' }, { id: 'b', is_read: true }], {
    limit: 2,
  }),
  1,
)

it('adds pages that overlap', () => {
  expect(list).toMatchObject({ offset: 2, hasMore: true, unreadCount: 1 })
  const longer = applyNotificationPage(list, [{ id: 'b' }, { id: 'c' }], { limit: 3 })
  expect(longer.items.map(({ id }) => id)).toEqual(['a', 'b', 'c'])
  expect(longer).toMatchObject({ offset: 3, hasMore: false })
  expect(longer.items[1]!.is_read).toBe(true)
})

it('counts what is read and removed once', () => {
  const read = markNotificationReadInState(list, 'a')
  expect(read).toMatchObject({ unreadCount: 0, items: [{ id: 'a', is_read: true }, { id: 'b' }] })
  expect(markNotificationReadInState(read, 'a')).toBe(read)
  expect(markAllNotificationsReadInState(list).items.every(item => item.is_read)).toBe(true)
  expect(removeNotificationFromState(list, 'a')).toMatchObject({ offset: 1, unreadCount: 0 })
  expect(removeNotificationFromState(list, 'b')).toMatchObject({ offset: 1, unreadCount: 1 })
  expect(removeNotificationFromState(list, 'c')).toBe(list)
})
