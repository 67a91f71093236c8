import { isGuessedLocation } from '@/location/locationUsagePolicy'
import { smartGeolocation } from '@/location/smartGeolocation'

/** An older position may be kilometres behind whoever drives. */
const FRESH_MS = 60_000

/** Where the person is at this moment; null when nobody can tell. */
export async function findOneself(known = smartGeolocation.getLastPosition()) {
  const isFresh = known && Math.abs(Date.now() - (known.timestamp ?? 0)) < FRESH_MS
  const fix = isFresh ? known : await smartGeolocation.getLocation({ allowCoarseFallback: false })
  return fix && !isGuessedLocation(fix) ? fix : null
}
