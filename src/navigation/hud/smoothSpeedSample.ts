import type { LocationFix } from '@/location/locationFix'
import { readLocationTimestamp } from '@/location/locationOrdering'
import { locationDisplaySpeedKmh } from '@/location/locationUsagePolicy'

export interface SpeedSample {
  kmh: number
  /** When it was measured. */
  time: number
  /** Whether it is surely the driver's own. */
  trusted: boolean
}

const VALID_MS = 10_000
/** Whoever is slower, in km/h, has stopped, or is about to: their course is a guess. */
const SLOW = 5

/** The next speed, evened out with the one before it; null for a position that has none. */
export function smoothSpeedSample(
  before: SpeedSample | null,
  fix: LocationFix,
  now = Date.now(),
): SpeedSample | null {
  const kmh = typeof fix.speed === 'number' ? fix.speed * 3.6 : NaN
  const time = readLocationTimestamp(fix)
  if (!(kmh >= 0 && kmh < 200) || time === null || now - time > VALID_MS) return null
  const trusted = locationDisplaySpeedKmh(fix, { now }) !== null
  const goesOn = before && kmh > SLOW && before.trusted === trusted && now - before.time <= VALID_MS
  return { kmh: goesOn ? 0.7 * before.kmh + 0.3 * kmh : kmh, time, trusted }
}
