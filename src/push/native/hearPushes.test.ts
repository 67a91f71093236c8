import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { soundService } from '@/server/sounds/soundService'
import { isChatNotificationSurfaceVisible } from '@/shell/notices/chatNotifications'
import { isSignedIn } from '@/shell/root/presence'
import { hearPushes } from './hearPushes'

const hear = vi.hoisted(() => new Map<string, (event: object) => void>())
vi.mock('@/phone/pushPlugin', () => ({
  pushPlugin: { addListener: async (name: string, told: () => void) => hear.set(name, told) },
}))
vi.mock('@/shell/notices/chatNotifications', () => ({ isChatNotificationSurfaceVisible: vi.fn() }))

const tap = (data: unknown) => hear.get('pushNotificationActionPerformed')!({ notification: { data } })
const receive = (data: unknown) => hear.get('pushNotificationReceived')!({ data })
const call = { type: 'incoming_call', call_id: 'c1', caller_id: 'anna', caller_name: 'Анна' }
const handedOver = {
  callId: 'c1',
  caller: { id: 'anna', full_name: 'Анна', avatar_url: undefined },
  callType: 'audio',
}

const told = vi.fn()
const follow = ({ type, detail }: Event & { detail?: unknown }) => told(type, detail)
const events = ['incomingCallPush', 'pushNotificationNavigation']

beforeEach(async () => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  vi.spyOn(soundService, 'playNotification').mockResolvedValue(true)
  isSignedIn.value = true
  window.__appRouter = { currentRoute: { value: {} } } as typeof window.__appRouter
  events.forEach(event => window.addEventListener(event, follow))
  await hearPushes()
})
afterEach(() => {
  events.forEach(event => window.removeEventListener(event, follow))
  delete window.__pendingNavigationUrl
  vi.useRealTimers()
})

it.each([
  [{ type: 'new_message', chat_id: '7' }, '/direct-chat/7'],
  ['{"type":"new_message","url":"/map"}', '/map'],
])('opens what was tapped: %j', (data, url) => {
  tap(data)
  expect(told).toHaveBeenCalledExactlyOnceWith('pushNotificationNavigation', expect.objectContaining({ url }))
  expect(window.__pendingNavigationUrl).toBe(url)
})

it.each([{ type: 'friend_request', url: 'https://example.com' }, { type: 'news' }, 'no JSON', null])(
  'opens nothing for %j',
  data => {
    tap(data)
    expect(told).not.toHaveBeenCalled()
  },
)

it.each([tap, receive])('hands over a call, for as long as it may ring', async announce => {
  announce(call)
  expect(told).toHaveBeenCalledExactlyOnceWith('incomingCallPush', handedOver)
  expect(window.__pendingIncomingCall).toEqual(handedOver)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(window.__pendingIncomingCall).toBeUndefined()
})

it.each([
  ['new_message', false, 1],
  ['new_message', true, 0],
  ['new_response', true, 1],
])('sounds for a %s, unless its chat is in sight: %s', (type, isInSight, sounds) => {
  vi.mocked(isChatNotificationSurfaceVisible).mockReturnValue(isInSight)
  receive({ type })
  expect(soundService.playNotification).toHaveBeenCalledTimes(sounds)
})

it('tells whoever has signed out of nothing that still comes', () => {
  isSignedIn.value = false
  receive({ type: 'new_response' })
  receive(call)
  expect(soundService.playNotification).not.toHaveBeenCalled()
  expect(told).not.toHaveBeenCalled()
})
