import { beforeEach, expect, it, vi } from 'vitest'
import {
  chatRouteFromNotification,
  isChatNotificationSurfaceVisible,
  isNotificationForRoute,
} from './chatNotifications'

it.each([
  [
    { chat_type: 'city', chat_id: 5 },
    { path: '/city-chats', query: { chat: '5' } },
  ],
  [{ chat_type: 'city' }, '/my-chats'],
  [{ chat_type: 'global', chat_id: 5 }, '/global-chat'],
  [{ chat_type: 'direct', chat_id: 3, request_id: 7 }, '/direct-chat/3'],
  [{ help_request_id: 7, chat_id: 3 }, '/chat/7'],
  [{ chat_id: 3 }, '/direct-chat/3'],
  [undefined, '/my-chats'],
])('leads from %o to %o', (payload, route) => expect(chatRouteFromNotification(payload)).toEqual(route))

const request = { name: 'chat', params: { requestId: '7' }, query: {} }
const direct = { name: 'direct-chat', params: { chatId: '3' }, query: {} }
const city = { name: 'city-chats', params: {}, query: { chat: '5' } }
const everybody = { name: 'global-chat', params: {}, query: {} }

it.each([
  [request, { request_id: 7 }, true],
  [request, { help_request_id: '8', request_id: '7' }, true],
  [request, { chat_id: 7 }, false],
  [direct, { chat_id: 3, chat_type: 'city' }, true],
  [city, { chat_id: 5, chat_type: 'city' }, true],
  [city, { chat_id: 5 }, false],
  [{ ...city, query: {} }, { chat_id: '', chat_type: 'city' }, false],
  [everybody, { chat_type: 'global' }, true],
  [{ ...direct, name: 'support' }, { chat_id: 3 }, false],
])('on the screen %o a notification about %o belongs there: %s', (route, payload, belongs) =>
  expect(isNotificationForRoute(route, payload)).toBe(belongs),
)

beforeEach(() => {
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 0, 390, 800))
  document.body.innerHTML = '<main>'
  Object.assign(document.querySelector('main')!.dataset, {
    chatNotificationSurface: 'direct-chat',
    chatNotificationId: '3',
    chatNotificationActive: 'true',
  })
})

it.each<[string, () => unknown, boolean]>([
  ['open', () => {}, true],
  ['in a hidden tab', () => vi.spyOn(document, 'hidden', 'get').mockReturnValue(true), false],
  ['still loading', () => (document.querySelector('main')!.dataset.chatNotificationActive = 'false'), false],
  ['another one', () => (document.querySelector('main')!.dataset.chatNotificationId = '4'), false],
  [
    'without room',
    () => vi.mocked(Element.prototype.getBoundingClientRect).mockReturnValue(new DOMRect()),
    false,
  ],
  ['invisible', () => (document.querySelector('main')!.style.visibility = 'hidden'), false],
])('the conversation is %s: before the person’s eyes or not', (_, change, visible) => {
  change()
  expect(isChatNotificationSurfaceVisible(direct, { chat_id: 3 })).toBe(visible)
})
