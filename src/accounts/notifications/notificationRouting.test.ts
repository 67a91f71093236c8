import { expect, it, vi } from 'vitest'
import type { AppNotification } from './notificationList'
import { notificationCallTarget, notificationTargetRoute, openNotification } from './notificationRouting'

it.each([
  ['new_message', { chat_type: 'city', chat_id: 'a&b' }, '/city-chats?chat=a%26b'],
  ['new_message', { help_request_id: 'r' }, '/chat/r'],
  ['friend_request', { help_request_id: 'r' }, '/friends'],
  ['help_request_new', { helpRequestId: 'r' }, '/responses/r'],
  ['help_request_new', {}, '/map'],
  ['new_response', '{"request_id": "r"}', '/responses/r'],
  ['new_response', '{broken', '/my-requests'],
  ['response_rejected', {}, '/my-responses'],
  ['help_request_accepted', { request_id: 'r' }, '/chat/r'],
  ['rating_request', { request_id: 'r' }, '/chat/r'],
  ['help_request_completed', { chat_id: 'c' }, '/my-responses'],
  ['response_accepted', { chat_id: 'c' }, '/chat/c'],
  ['request_expired', { request_id: 'r' }, '/my-requests'],
  ['payment', {}, '/profile'],
  ['level_up', {}, '/profile'],
  ['sos_alert', { request_id: 'r' }, '/map'],
  ['support_ticket_update', { ticketId: 'a/b' }, '/support?ticket=a%2Fb'],
  ['support_ticket_update', {}, '/support'],
  ['call_missed', { chatId: 'c', caller_id: 'u' }, '/direct-chat/c'],
  ['call_missed', { caller_id: 'u' }, '/user/u'],
  ['call_missed', {}, '/my-chats'],
  ['helper_arrived', { help_request_id: '../admin' }, '/responses/..%2Fadmin'],
  ['helper_arrived', { chat_id: 'c' }, '/direct-chat/c'],
  ['constructor', {}, '/notifications'],
])('%s with %j leads to %s', (type, data, path) =>
  expect(notificationTargetRoute({ id: 'n', type, data })).toBe(path),
)

it('leads from a call for help to whoever waits for a call or a message', () => {
  const sender = { id: 'u', full_name: 'Анна' }
  expect(notificationTargetRoute({ id: 'n', type: 'sos_alert', sender } as AppNotification)).toBe('/user/u')
})

it.each([
  [
    { type: 'call_missed', data: { caller_id: 5 } },
    { userId: '5', callType: 'audio', fallbackPath: '/user/5' },
  ],
  [
    { type: 'call_video', data: { user_id: 'u', chat_id: 'c' } },
    { userId: 'u', callType: 'video', chatId: 'c', fallbackPath: '/direct-chat/c' },
  ],
  [
    { data: { call_type: 'video' }, sender: { id: 'u' } },
    { userId: 'u', callType: 'video', chatId: null },
  ],
])('calls back after %j', (notification, target) =>
  expect(notificationCallTarget({ id: 'n', ...notification })).toMatchObject(target),
)
it('calls nobody back when nobody is named', () =>
  expect(notificationCallTarget({ id: 'n', type: 'call_missed' })).toBeNull())

it('goes to the screen and marks as read at once, whatever fails', async () => {
  const lost = new Error('lost')
  const onReadError = vi.fn()
  const acknowledgeRead = vi.fn(() => Promise.reject(lost))
  const navigate = () => {
    throw lost
  }
  expect(await openNotification({ navigate, acknowledgeRead, onReadError })).toEqual({
    navigationError: lost,
  })
  expect(onReadError).toHaveBeenCalledWith(lost)

  await openNotification({ navigate: () => {}, acknowledgeRead, onReadError, isCurrent: () => false })
  expect(acknowledgeRead).toHaveBeenCalledTimes(2)
  expect(onReadError).toHaveBeenCalledOnce()
})
