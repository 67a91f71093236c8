import { afterEach, expect, it, vi } from 'vitest'
import type { LocationFix } from './locationFix'
import { startSendingPositions } from './positionSender'
import { smartGeolocation } from './smartGeolocation'

vi.mock('./sendLocationUpdate', () => ({ sendLocationUpdate: async () => ({ apiSuccess: true }) }))
afterEach(() => vi.useRealTimers())

it('goes on sending when the clock is set back while a position is looked for', async () => {
  vi.useFakeTimers()
  const here: LocationFix = { lat: 54.71, lon: 20.51, accuracy: 12, source: 'web', confidence: 90 }
  vi.spyOn(smartGeolocation, 'subscribeRealtime').mockResolvedValue(() => {})
  vi.spyOn(smartGeolocation, 'getLocation')
    .mockImplementation(async () => ({ ...here, timestamp: Date.now() }))
    .mockImplementationOnce(async () => {
      vi.setSystemTime(Date.now() - 3 * 3_600_000)
      return null
    })
  const publish = vi.fn()
  const sending = startSendingPositions({
    getRequestId: () => 'request',
    publish,
    hasFailed: () => {},
    isRefused: () => {},
  })
  await vi.advanceTimersByTimeAsync(3500)
  expect(publish).toHaveBeenCalledTimes(3)
  sending.end()
})
