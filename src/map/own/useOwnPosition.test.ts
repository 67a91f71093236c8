import { effectScope, type EffectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { locationAccess } from '@/location/locationAccess'
import type { LocationFix } from '@/location/locationFix'
import { runInPresentationContext } from '@/location/locationOrdering'
import type { SpoofRadioHold } from '@/location/phoneFix'
import { smartGeolocation } from '@/location/smartGeolocation'
import { useOwnPosition } from './useOwnPosition'

const here: LocationFix = { lat: 54.71, lon: 20.51, accuracy: 12, source: 'web_watch', confidence: 90 }
const north = (meters: number) => ({ lat: here.lat + meters / 111_195 })

let scope: EffectScope
let hear: (fix: LocationFix) => void
let hold: (state: SpoofRadioHold) => void
let own: ReturnType<typeof useOwnPosition>
const tell = (change: Partial<LocationFix> = {}) => hear({ ...here, timestamp: Date.now(), ...change })

beforeEach(() => {
  vi.useFakeTimers()
  locationAccess.value = 'open'
  vi.spyOn(smartGeolocation, 'getLocation').mockResolvedValue(null)
  vi.spyOn(smartGeolocation, 'subscribeRealtime').mockImplementation(
    async given => ((hear = given), () => {}),
  )
  vi.spyOn(smartGeolocation, 'subscribeSpoofRadioMotionState').mockImplementation(
    given => ((hold = given), () => {}),
  )
  scope = effectScope()
  own = scope.run(useOwnPosition)!
})
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
})

it.each([
  ['the start of a map that knows nothing', { source: 'default' }, 'unavailable'],
  ['a place of earlier', { source: 'cached' }, 'untrustedSignal'],
  ['a forged place', { isSpoofed: true }, 'spoofingSuspected'],
  ['a place that is too old', { timestamp: 1 }, 'staleSignal'],
])('refuses %s', (_, change, trouble) => {
  tell(change)
  expect([own.position.value, own.trouble.value]).toEqual([null, trouble])
  tell()
  expect([own.position.value?.lat, own.trouble.value]).toEqual([here.lat, null])
})

it.each([
  ['a step back in time', 1, { timestamp: Date.now() - 60_000 }, false],
  ['a leap', 5, north(6000), false],
  ['the same a while later', 11, north(6000), true],
  ['the same, as the phone tells it', 5, { ...north(6000), fromNativePlugin: true }, true],
  ['trembling', 1, north(2), false],
  ['a slow drive', 1, { ...north(2), isMoving: true }, true],
])('moves for %s %i s later: %o', (_, seconds, change, moves) => {
  tell()
  const before = own.stretch.value
  vi.advanceTimersByTime(seconds * 1000)
  tell(change)
  expect(own.stretch.value !== before).toBe(moves)
})

it('leaves a rough place at once for the right one', () => {
  tell({ ...north(9000), accuracy: 10_000 })
  tell()
  expect(own.position.value?.lat).toBe(here.lat)
})

it('says at once that somebody has taken back the permission', () => {
  tell()
  expect(own.trouble.value).toBeNull()
  locationAccess.value = 'refused'
  expect(own.trouble.value).toBe('permissionDenied')
})

it('asks a silent browser again, also when its clock was set back, but never whoever has refused', async () => {
  const ask = vi.mocked(smartGeolocation.getLocation)
  tell()
  ask.mockClear()
  vi.setSystemTime(Date.now() - 3 * 3_600_000)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(ask).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(ask).toHaveBeenCalled()

  locationAccess.value = 'asks'
  ask.mockClear()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(ask).not.toHaveBeenCalled()
})

it('stands still while the phone checks a move, until it shows a newer place', () => {
  const ordered = (presentationSequence: number) => ({ presentationGeneration: 1, presentationSequence })
  const show = (order: object) => runInPresentationContext(order, () => tell({ fromNativePlugin: true }))
  show(ordered(2))
  hold({ state: 'hold', ...ordered(1) } as SpoofRadioHold)
  expect(own.trouble.value).toBeNull()
  hold({ state: 'hold', ...ordered(3) } as SpoofRadioHold)
  expect(own.trouble.value).toBe('radioMotionHold')
  show(ordered(2))
  expect(own.trouble.value).toBe('radioMotionHold')
  show(ordered(4))
  expect(own.trouble.value).toBeNull()
})

it('leaves on the device where it was found, unless that is only a guess', async () => {
  const find = async (change: Partial<LocationFix>) => {
    vi.mocked(smartGeolocation.getLocation).mockResolvedValue({ ...here, timestamp: Date.now(), ...change })
    await own.find()
    return JSON.parse(localStorage.getItem('smart_geo_location')!)
  }
  const note = { lat: here.lat, lon: here.lon, accuracy: 12, source: 'web', timestamp: Date.now() }
  expect(await find({ source: 'web' })).toEqual(note)
  expect(await find({ source: 'cached', lat: 55 })).toEqual(note)
})
