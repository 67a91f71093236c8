import { afterEach, expect, it, vi } from 'vitest'
import { activeRequestIntents } from './activeRequest'
import type { LocationFix } from './locationFix'
import { startSendingPositions } from './positionSender'
import { smartGeolocation } from './smartGeolocation'

vi.mock('./sendLocationUpdate', () => ({ sendLocationUpdate: async () => ({ apiSuccess: true }) }))
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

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

/** Of a device that at first knows only the next mast. */
function sendFrom(maxTouchPoints: number) {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', { maxTouchPoints })
  const place = { lat: 54.71, lon: 20.51, source: 'web', accuracy: 1500 }
  vi.spyOn(smartGeolocation, 'subscribeRealtime').mockResolvedValue(() => {})
  vi.spyOn(smartGeolocation, 'getLocation').mockImplementation(async () => ({
    ...place,
    timestamp: Date.now(),
  }))
  const publish = vi.fn()
  const { end } = startSendingPositions({
    getRequestId: () => 'request',
    publish,
    hasFailed: () => {},
    isRefused: () => {},
  })
  return { place, publish, end }
}

it.each([
  ['keeps a phone’s first, rough place until it knows it exactly', 5, 12, 0],
  ['keeps it for ten seconds at most', 5, 1500, 0],
  ['sends a computer’s rough place at once', 0, 1500, 6],
])('%s', async (_, maxTouchPoints, later, sentBefore) => {
  const { place, publish, end } = sendFrom(maxTouchPoints)
  await vi.advanceTimersByTimeAsync(5500)
  expect(publish).toHaveBeenCalledTimes(sentBefore)
  place.accuracy = later
  await vi.advanceTimersByTimeAsync(5000)
  expect(publish.mock.lastCall).toMatchObject([{ accuracy: later }])
  end()
})

it('waits as long for a better place where a phone no longer knows it exactly', async () => {
  const { place, publish, end } = sendFrom(5)
  place.accuracy = 12
  await vi.advanceTimersByTimeAsync(5500)
  place.accuracy = 1500
  await vi.advanceTimersByTimeAsync(10_000)
  expect(publish.mock.lastCall).toMatchObject([{ accuracy: 12 }])
  end()
})

it('sends what a phone knows as it is put away, unless somebody waits for its owner', async () => {
  const { publish, end } = sendFrom(5)
  async function putAway() {
    vi.spyOn(document, 'hidden', 'get').mockReturnValueOnce(true)
    document.dispatchEvent(new Event('visibilitychange'))
    await vi.advanceTimersByTimeAsync(0)
  }
  activeRequestIntents.reserve('request')
  await vi.advanceTimersByTimeAsync(2500)
  await putAway()
  expect(publish).not.toHaveBeenCalled()
  activeRequestIntents.cancel()
  await putAway()
  expect(publish).toHaveBeenCalledOnce()
  end()
})

it('shows a helper come whose phone never knows more, also when they only glance at it', async () => {
  const { publish, end } = sendFrom(5)
  activeRequestIntents.reserve('request')
  const hidden = vi.spyOn(document, 'hidden', 'get')
  async function glance() {
    for (const [isHidden, ms] of [
      [false, 4000],
      [true, 60_000],
    ] as const) {
      hidden.mockReturnValue(isHidden)
      document.dispatchEvent(new Event('visibilitychange'))
      await vi.advanceTimersByTimeAsync(ms)
    }
  }
  await glance()
  await glance()
  expect(publish).not.toHaveBeenCalled()
  await glance()
  expect(publish).toHaveBeenCalled()
  activeRequestIntents.cancel()
  end()
})
