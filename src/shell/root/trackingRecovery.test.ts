import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createTrackingRecovery, type TrackingConditions } from './trackingRecovery'

const session = { generation: 1, authToken: 'A', accountId: 'u1' } as TrackingConditions['session']
const helper: TrackingConditions = { enabled: true, authToken: 'A', verified: true, ready: true, session }
const startTracking = vi.fn()
const checkAuth = vi.fn()
let conditions: TrackingConditions
let recovery: ReturnType<typeof createTrackingRecovery>

beforeEach(() => {
  vi.useFakeTimers()
  conditions = helper
  startTracking.mockReset().mockResolvedValue({ success: true })
  checkAuth.mockReset().mockResolvedValue(undefined)
  recovery = createTrackingRecovery({ readConditions: () => conditions, checkAuth, startTracking })
})
afterEach(() => void vi.useRealTimers())

/** The seconds after which tracking was started, in the first two minutes. */
async function starts() {
  const from = Date.now()
  const times: number[] = []
  const answer = startTracking.getMockImplementation()!
  startTracking.mockImplementation(given => {
    times.push((Date.now() - from) / 1000)
    return answer(given)
  })
  void recovery.recover()
  await vi.advanceTimersByTimeAsync(120_000)
  return times
}

it.each([
  ['has begun', { success: true }, [0]],
  ['is not confirmed', { success: false }, [0, 5, 20, 50]],
  ['does not reach the service', { success: true, localOnly: true }, [0, 5, 20, 50]],
  ['is denied', { success: false, backgroundPermissionDenied: true }, [0]],
  ['is not consented to', { success: false, backgroundConsentDenied: true }, [0]],
  ['is switched off on the phone', { success: false, backgroundEnabled: false }, [0]],
  ['belonged to an earlier sign-in', { superseded: true }, [0]],
])('when tracking %s, it is started after %3$j seconds', async (_, answer, times) => {
  startTracking.mockResolvedValue(answer)
  expect(await starts()).toEqual(times)
  // Every new occasion begins the series anew.
  expect(await starts()).toEqual(times)
})

it.each([
  ['in a browser', { enabled: false }],
  ['signed out', { authToken: null }],
  ['not ready to help', { ready: false }],
])('tracks nobody who is %s', async (_, change) => {
  conditions = { ...helper, ...change }
  expect(await starts()).toEqual([])
  expect(vi.getTimerCount()).toBe(0)
})

it('has the sign-in confirmed first, and tries later when that fails', async () => {
  conditions = { ...helper, verified: false }
  checkAuth.mockRejectedValueOnce(new Error('offline')).mockImplementation(async () => {
    conditions = helper
  })
  expect(await starts()).toEqual([5])
  expect(startTracking).toHaveBeenCalledWith(helper)
})

it('answers any number of occasions during a run with one more run', async () => {
  let answer = (_: object) => {}
  startTracking.mockReturnValueOnce(new Promise(resolve => (answer = resolve)))
  const runs = [1, 2, 3, 4].map(() => recovery.recover())
  answer({ success: false })
  await Promise.all(runs)
  expect(startTracking).toHaveBeenCalledTimes(2)
  expect(vi.getTimerCount()).toBe(0)
})

it('ends with the page', async () => {
  startTracking.mockRejectedValue(new Error('not loaded'))
  await recovery.recover()
  recovery.dispose()
  await vi.advanceTimersByTimeAsync(60_000)
  await recovery.recover()
  expect(startTracking).toHaveBeenCalledTimes(1)
})
