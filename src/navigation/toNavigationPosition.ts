import { parseLatLon } from '@/lib/parseLatLon'
import type { LocationFix } from '@/location/locationFix'
import { navigationService } from './engine/navigationService'
import type { NavigationPosition } from './navigationPosition'

/** A measured position with where it belongs on the route; a forged one belongs nowhere. */
export function toNavigationPosition(fix: LocationFix): NavigationPosition {
  const measured = parseLatLon(fix.rawLatitude, fix.rawLongitude) ?? { lat: fix.lat, lon: fix.lon }
  const { accuracy, speed, heading } = fix
  const pace = speed ?? navigationService.getPace() / 3.6
  const motion = { accuracyMeters: accuracy, speedMps: pace, headingDegrees: heading }
  const match = fix.isSpoofed ? null : navigationService.matchPositionToCurrentRoute(measured, motion)
  const shown = match?.matched ? match : fix
  return {
    ...fix,
    ...measured,
    pace,
    displayLat: shown.lat,
    displayLon: shown.lon,
    routeMatched: match?.matched ?? false,
    routeMatchReason: match?.reason ?? 'route-unavailable',
    routeMatchDistance: match?.distanceMeters,
    routeMatchThreshold: match?.thresholdMeters,
    routeSegmentIndex: match?.segmentIndex,
    routeBearing: match?.segmentBearing,
  }
}

/** Where somebody who drives must be by now; null while that can't be told. */
export function predictCurrentPosition(): NavigationPosition | null {
  const place = navigationService.predictPosition()
  if (!place?.speed || place.isStale) return null
  const { lat, lon, speed, heading, confidence, timeSinceGPS, segmentIndex } = place
  return {
    lat,
    lon,
    displayLat: lat,
    displayLon: lon,
    routeSegmentIndex: segmentIndex,
    speed: speed / 3.6,
    heading,
    accuracy: 50 + 10 * timeSinceGPS,
    confidence,
    source: 'prediction',
    isPredicted: true,
    timestamp: Date.now(),
  }
}
