import type { LocationFix } from '@/location/locationFix'
import {
  hasSpoofRadioProvenance,
  isMapDisplayableLocation,
  isNativeLocationRuntime,
  locationFreshnessRejection,
} from '@/location/locationUsagePolicy'
import type { NativeLocationError } from '@/location/phoneFix'

/** Why the map doesn't show for certain where the person is. Each has its own words. */
export type LocationTrouble =
  | 'unavailable'
  | 'permissionDenied'
  | 'invalidCoordinates'
  | 'untrustedSignal'
  | 'staleSignal'
  | 'radioMotionHold'
  | 'gnssWithheld'
  | 'spoofingSuspected'
  | 'approximate'

const rejections: Record<string, LocationTrouble> = {
  spoofed: 'spoofingSuspected',
  'warning-threshold': 'spoofingSuspected',
  'stale-location': 'staleSignal',
  'future-location': 'staleSignal',
}

/** What speaks against showing a position at all. */
export function whyNotShown(fix: LocationFix): LocationTrouble | null {
  if (fix.source === 'default') return 'unavailable'
  const rejection = locationFreshnessRejection(fix)
  if (rejection) return rejections[rejection] ?? 'untrustedSignal'
  return isNativeLocationRuntime() && !isMapDisplayableLocation(fix) ? 'untrustedSignal' : null
}

/** Whoever is somewhere within more than this can't be found by it. */
const APPROXIMATE_METERS = 1500

/** What people should know of a position that is shown. */
export function troubleOfShownFix(fix: LocationFix): LocationTrouble | null {
  if (fix.gnssWithheld && !hasSpoofRadioProvenance(fix)) return 'gnssWithheld'
  return fix.accuracy! > APPROXIMATE_METERS ? 'approximate' : null
}

const failures: Partial<Record<NativeLocationError['code'], LocationTrouble>> = {
  location_permission_denied: 'permissionDenied',
  location_untrusted: 'untrustedSignal',
  location_invalid_coordinates: 'invalidCoordinates',
  location_spoofing_suspected: 'spoofingSuspected',
}

/** What the phone's refusal means; null when it was only called off. */
export const troubleOfFailure = ({ code }: NativeLocationError): LocationTrouble | null =>
  code === 'location_request_cancelled' ? null : (failures[code] ?? 'unavailable')
