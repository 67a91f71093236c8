import { ref, shallowRef } from 'vue'
import { distanceMeters } from '@/lib/distanceMeters'
import { listen } from '@/lib/listen'
import { useLatest } from '@/lib/useLatest'
import { withDeadline } from '@/lib/withDeadline'
import { isRoughFix, LEAST_CONFIDENCE, type LocationFix } from '@/location/locationFix'
import {
  isGuessedLocation,
  isVagueLocation,
  locationFreshnessRejection,
} from '@/location/locationUsagePolicy'
import { smartGeolocation } from '@/location/smartGeolocation'
import type { RequestLocation } from './useRequestPlace'

/** Nobody is kept waiting longer for their phone, which tells after ten seconds what it has found out. */
export const TO_LOCATE_MS = 12_000

/** Where the device is while somebody fills in a request. */
export function useDevicePlace(isGivenByHand: () => boolean) {
  const detected = shallowRef<RequestLocation | null>(null)
  const detection = ref<'idle' | 'running' | 'failed'>('idle')
  const detecting = useLatest()
  /** Most phones know their place exactly some seconds after they have told it roughly. */
  const isImproving = ref(false)

  async function detect() {
    const run = detecting.start()
    detected.value = null
    detection.value = 'running'
    const fix = await smartGeolocation.getLocation()
    if (!run.current) return
    detected.value = readFix(fix)
    detection.value = detected.value ? 'idle' : 'failed'
    // While the person fills in the form, a phone finds out more.
    isImproving.value = !isGuessedLocation(fix) && isRoughFix(detected.value)
    // A browser that asks the person each time may get no answer: then they are warned all the same.
    if (isImproving.value) void withDeadline(TO_LOCATE_MS, locate).catch(() => (isImproving.value = false))
  }

  /** The car may have gone on since it was located, and the first fix of a phone is often a rough one. */
  async function locate() {
    // Whoever then gives the place by hand isn't asked for the permission once more.
    const hasGivenUp = isGivenByHand() && detection.value === 'failed'
    if (hasGivenUp || detection.value === 'running') return
    if (!detected.value) return detect()
    const fix = await smartGeolocation.getLocation({ allowCoarseFallback: false, patient: true })
    isImproving.value = false
    // Whatever has been found counts, also when the device has been asked again meanwhile.
    if (detected.value) detected.value = renew(detected.value, readFix(fix))
  }
  listen(document, 'visibilitychange', () => document.hidden || void locate())

  return { detected, detection, isImproving, detect, locate }
}

function readFix(fix: LocationFix | null): RequestLocation | null {
  const confidence = Number(fix?.confidence)
  if (!fix || !(confidence >= LEAST_CONFIDENCE)) return null
  const { lat, lon, accuracy, source, timestamp } = fix
  return { lat, lon, accuracy: accuracy ?? 0, source: source || 'gps', confidence, timestamp }
}

/** What is known of the place after another fix. */
function renew(known: RequestLocation, found: RequestLocation | null): RequestLocation {
  const isMeasured = found && !isGuessedLocation(found)
  // Fixes waver also while the car stands, and one in three by more than they say.
  const hasLeft = isMeasured && distanceMeters(known, found) > 2 * found.accuracy
  const isBetter = isMeasured && (isVagueLocation(known) || known.accuracy > 2 * found.accuracy)
  if (hasLeft || isBetter) return found
  if (isMeasured && !isRoughFix(found)) return { ...known, timestamp: found.timestamp }
  return locationFreshnessRejection(known) === 'stale-location' ? { ...known, source: 'cached' } : known
}
