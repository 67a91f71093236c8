import { withDeadline } from '@/lib/withDeadline'
import { isRoughFix, type LocationFix } from '@/location/locationFix'
import { isGuessedLocation } from '@/location/locationUsagePolicy'
import { smartGeolocation } from '@/location/smartGeolocation'

/** An older position may be kilometres behind whoever drives. */
const FRESH_MS = 60_000
/** Phones first tell a place that may be kilometres off, and most of them the right one within ten seconds. */
const TO_IMPROVE_MS = 12_000

const isMeasured = (fix: LocationFix | null) => fix !== null && !isGuessedLocation(fix)

/** Where the person is at this moment; null when nobody can tell. */
export async function findOneself(known = smartGeolocation.getLastPosition()) {
  const isFresh = isMeasured(known) && Math.abs(Date.now() - (known!.timestamp ?? 0)) < FRESH_MS
  if (isFresh && !isRoughFix(known)) return known
  const locate = () => smartGeolocation.getLocation({ allowCoarseFallback: false, patient: true })
  const found = await (isFresh ? withDeadline(TO_IMPROVE_MS, locate).catch(() => null) : locate())
  if (isMeasured(found)) return found
  return isFresh ? known : null
}
