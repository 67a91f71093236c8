import { isGuessedLocation } from '@/location/locationUsagePolicy'
import { smartGeolocation } from '@/location/smartGeolocation'

/** An older position may be kilometres behind whoever drives. */
const FRESH_MS = 60_000

/** Where the person is at this moment; null when nobody can tell. */
export async function findOneself() {
  const last = smartGeolocation.getLastPosition()
  const isFresh = last && Math.abs(Date.now() - (last.timestamp ?? 0)) < FRESH_MS
  const fix = isFresh ? last : await smartGeolocation.getLocation({ allowCoarseFallback: false })
  return fix && !isGuessedLocation(fix) ? fix : null
}
