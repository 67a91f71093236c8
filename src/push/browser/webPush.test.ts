import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { listen } from '@/lib/listen'
import { logger } from '@/server/logger'
import type { LocalNotificationOptions } from '@/server/featureHooks'
import { registerTokenWithBackend } from '../registerTokenWithBackend'
import { getFCMToken } from './webSubscription'
import { initPushNotifications, requestNotificationPermission, showNotification } from './webPush'

vi.mock('../registerTokenWithBackend', () => ({ registerTokenWithBackend: vi.fn(async () => true) }))
vi.mock('./webSubscription', () => ({ getFCMToken: vi.fn(), onForegroundMessage: () => () => {} }))
const getToken = vi.mocked(getFCMToken)
const register = vi.mocked(registerTokenWithBackend)

/** A notification that the page shows itself. */
class PageNotification {
  static permission = 'granted'
  static requestPermission = async () => PageNotification.permission
  static shown: PageNotification[] = []
  onclick = () => {}
  close = vi.fn()
  constructor(readonly title: string) {
    PageNotification.shown.push(this)
  }
}
const showByWorker = vi.fn(async (_title: string, _options: object) => {})
const serviceWorker = { controller: {}, ready: Promise.resolve({ showNotification: showByWorker }) }

beforeEach(() => {
  vi.stubGlobal('Notification', PageNotification)
  vi.stubGlobal('navigator', { serviceWorker })
  PageNotification.permission = 'granted'
  PageNotification.shown = []
  getToken.mockReset().mockResolvedValue('token')
  register.mockClear()
  showByWorker.mockClear()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

it.each([
  ['the person agrees', 'granted', ['token'], true, 1],
  ['the token comes late', 'granted', [null, null, 'token'], true, 3],
  ['no token comes', 'granted', [null, null, null, 'never asked for'], false, 3],
  ['the person refuses', 'denied', [], false, 0],
])('registers the browser when it can: %s', async (_, permission, tokens, registered, asked) => {
  PageNotification.permission = permission
  for (const token of tokens) getToken.mockResolvedValueOnce(token)
  expect(await requestNotificationPermission()).toBe(registered)
  expect([getToken.mock.calls.length, register.mock.calls.length]).toEqual([asked, Number(registered)])
})

it('does nothing without a permission, or where there are no notifications', async () => {
  PageNotification.permission = 'default'
  await initPushNotifications()
  showNotification('Отклик')
  vi.stubGlobal('Notification', undefined)
  await initPushNotifications()
  showNotification('Отклик')
  expect(await requestNotificationPermission()).toBe(false)
  expect([getToken, showByWorker].map(({ mock }) => mock.calls.length)).toEqual([0, 0])
})

it.each<[LocalNotificationOptions, object]>([
  [
    { url: '/my-requests' },
    { data: { url: '/my-requests' }, tag: expect.stringMatching(/^notification-\d+$/) },
  ],
  [{}, { data: { url: '/' } }],
  [{ data: { type: 'new_message' } }, { data: { url: '/', type: 'new_message' }, tag: 'new_message' }],
  [
    { tag: 'mine', body: 'Еду', data: { url: '/map' } },
    { data: { url: '/map' }, tag: 'mine', body: 'Еду' },
  ],
])('hands %o to the worker, which follows its press', async (options, shown) => {
  showNotification('Отклик', options)
  await vi.waitFor(() => expect(showByWorker).toHaveBeenCalledOnce())
  expect(showByWorker).toHaveBeenCalledWith('Отклик', expect.objectContaining(shown))
})

it('shows a notification itself without a worker, for a moment', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', {})
  const opened = vi.fn()
  listen(window, 'pushNotificationNavigation', ({ detail }) => opened(detail), { once: true })
  showNotification('Отклик', { url: '/my-requests' })
  await vi.advanceTimersByTimeAsync(4999)
  const [notification] = PageNotification.shown
  expect(notification!.close).not.toHaveBeenCalled()
  notification!.onclick()
  expect(opened).toHaveBeenCalledWith({ url: '/my-requests' })
  await vi.advanceTimersByTimeAsync(1)
  expect(notification!.close).toHaveBeenCalledTimes(2)
})

it('shows nothing on phones whose pages may not, without an error', async () => {
  const warn = vi.spyOn(logger, 'warn').mockReturnValue()
  vi.stubGlobal('navigator', {})
  vi.stubGlobal(
    'Notification',
    class {
      static permission = 'granted'
      constructor() {
        throw new TypeError('Illegal constructor')
      }
    },
  )
  showNotification('Отклик')
  await vi.waitFor(() => expect(warn).toHaveBeenCalledOnce())
})
