import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { callOutcomeOf } from '../callOutcomes'
import { endCallOnService } from '../setup/endCallOnService'
import { usePhoneCalls } from './usePhoneCalls'

const phone = vi.hoisted(() => ({
  /** What the person does on the phone's own screen. */
  touch: (_action: object) => {},
  async addListener(_event: string, hear: typeof phone.touch) {
    phone.touch = hear
  },
  getPendingCallAction: async () => ({ hasPending: false }),
  rejectCall: vi.fn(async () => ({ success: true })),
  dismissIncomingCall: vi.fn(async () => ({ success: true })),
}))
vi.mock('@/lib/nativeShell', () => ({ hasNativePlugin: () => true, nativePlugin: () => phone }))
vi.mock('../setup/endCallOnService', () => ({ endCallOnService: vi.fn() }))

const ring = vi.fn()
const ringPushed = vi.fn()
const answer = vi.fn()
const getActiveCalls = vi.fn()
const pushed = { callId: 'c1', caller: { id: 'anna', full_name: 'Анна' }, callType: 'video' }
let page: ReturnType<typeof effectScope>

beforeEach(() => {
  vi.clearAllMocks()
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(apiService, 'getActiveCalls').mockImplementation(getActiveCalls)
  getActiveCalls.mockRejectedValue(new Error('Lost'))
  ring.mockResolvedValue(true)
  page = effectScope()
})
afterEach(() => {
  page.stop()
  vi.useRealTimers()
})

const open = () => page.run(() => usePhoneCalls({ ring, ringPushed, answer }))
const push = (detail: unknown) => window.dispatchEvent(new CustomEvent('incomingCallPush', { detail }))

it('rings for a call whose notification was tapped, before the page is there and afterwards', async () => {
  window.__pendingIncomingCall = pushed
  open()
  expect(window.__pendingIncomingCall).toBe(pushed)
  await vi.waitFor(() => expect(window.__pendingIncomingCall).toBeUndefined())
  expect(ringPushed).toHaveBeenCalledExactlyOnceWith(pushed)

  push({ ...pushed, callId: 'c2' })
  await vi.waitFor(() => expect(ringPushed).toHaveBeenLastCalledWith({ ...pushed, callId: 'c2' }))
  push({ callId: '' })
  page.stop()
  push(pushed)
  expect(getActiveCalls).toHaveBeenCalledTimes(2)
})

const isOn = (callId: string, status: string) => async () => ({ success: true, calls: [{ callId, status }] })
it.each([
  ['still rings', isOn('c1', 'ringing'), 1],
  ['is over', isOn('c2', 'ringing'), 0],
  ['was answered elsewhere', isOn('c1', 'accepted'), 0],
  ['may be over, when the service is silent', () => new Promise(() => {}), 1],
])('a tapped call that %s', async (_, answer, rings) => {
  vi.useFakeTimers()
  getActiveCalls.mockImplementation(answer)
  window.__pendingIncomingCall = pushed
  open()
  await vi.advanceTimersByTimeAsync(1000)
  expect(ringPushed).toHaveBeenCalledTimes(rings)
  expect(window.__pendingIncomingCall).toBeUndefined()
})

it.each([
  ['falls silent once the page rings', true],
  ['goes on where the page can’t ring', false],
])('a tone that was left to the page %s', async (_, isTaken) => {
  ringPushed.mockResolvedValue(isTaken)
  const tone = { pause: vi.fn() }
  window.__incomingCallAudio = tone as unknown as HTMLAudioElement
  open()
  window.__pendingIncomingCall = pushed
  push(pushed)
  await vi.waitFor(() => expect(window.__pendingIncomingCall).toBeUndefined())
  expect([tone.pause.mock.calls.length, '__incomingCallAudio' in window]).toEqual(
    isTaken ? [1, false] : [0, true],
  )
})

it('takes a call off the phone’s screen that can’t ring here, and tells the service of a refusal', async () => {
  ring.mockResolvedValue(false)
  open()
  phone.touch({ action: 'INCOMING_CALL', callId: 'busy' })
  await vi.waitFor(() => expect(phone.dismissIncomingCall).toHaveBeenCalledWith({ callId: 'busy' }))

  phone.touch({ action: 'DECLINE_CALL', callId: 'unknown' })
  await vi.waitFor(() => expect(endCallOnService).toHaveBeenCalledWith('unknown', 'rejected'))
  expect(callOutcomeOf('unknown')).toBe('ended')
})
