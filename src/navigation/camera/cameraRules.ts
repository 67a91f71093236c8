import { limit } from '@/lib/limit'
import { parseLatLon, type LatLon } from '@/lib/parseLatLon'
import { hasSpoofRadioProvenance, isValidRadioAnchorPresentation } from '@/location/locationUsagePolicy'
import { normalizeHeading } from '../geometry'
import { paceOf, type NavigationPosition } from '../navigationPosition'

/** North at the top, or the way ahead, as seen from behind the car. */
export type NavigationOrientation = 'north-up' | 'course-up'

/** How the map lies for somebody who drives in a direction. */
export const mapAttitude = (orientation: NavigationOrientation, course: number | null) =>
  orientation === 'course-up' ? { bearing: course ?? 0, pitch: 46 } : { bearing: 0, pitch: 0 }

/** Where a position is drawn: on the road, when it belongs there. */
export const readDisplayPoint = ({ lat, lon, displayLat, displayLon }: NavigationPosition): LatLon | null =>
  parseLatLon(displayLat ?? lat, displayLon ?? lon)

/** The faster somebody drives, the farther they see: up to 1.5 levels between 18 and 90 km/h, in quarters. */
export function navigationTargetZoom(pace: number, orientation: NavigationOrientation) {
  const nearest = orientation === 'course-up' ? 17.25 : 16.75
  const haste = limit((pace - 5) / 20, 0, 1)
  return haste ? Math.round(4 * (nearest - 1.5 * haste)) / 4 : nearest
}

/**
 * The direction somebody drives in. It stays as it was while nothing tells it surely, and begins with that of the route.
 */
function findCourse(position: NavigationPosition, previous: number | null): number | null {
  const pace = paceOf(position)
  const alongRoute = position.routeMatched ? normalizeHeading(position.routeBearing) : null
  const otherwise = previous ?? alongRoute
  if (isValidRadioAnchorPresentation(position)) {
    return (position.radioMotionDecision === 'continuous' ? alongRoute : null) ?? otherwise
  }
  if (alongRoute !== null && pace >= 1.5) return alongRoute
  return (pace >= 0.8 ? normalizeHeading(position.heading) : null) ?? otherwise
}

/** What the camera shows of a position; null for one that nobody vouches for. */
export function buildNavigationCameraPresentation(
  position: NavigationPosition,
  orientation: NavigationOrientation,
  previousCourse: number | null,
) {
  const byRadio = hasSpoofRadioProvenance(position)
  const point = readDisplayPoint(position)
  if (!point || position.isSpoofed || (byRadio && !isValidRadioAnchorPresentation(position))) return null
  return {
    point,
    course: findCourse(position, previousCourse),
    zoom: navigationTargetZoom(paceOf(position), orientation),
    allowAutoRecenter: !byRadio || position.allowAutoRecenter === true,
  }
}

/** How long the way to a new position takes: whoever drives glides on until the next one comes. */
export function cameraAnimation(sinceLastMs: number, pace: number) {
  const isDriving = pace >= 0.8
  const ms = isDriving && sinceLastMs > 0 ? limit(Math.round(sinceLastMs), 300, 2500) : 360
  return { ms, even: isDriving }
}

const WIDENS_METERS_PER_SECOND = 70
const WIDEST_METERS = 5000

/** How far somebody may be from where the radio stations place them, the longer ago the farther. */
export function radioUncertaintyRadius(position: NavigationPosition, { now = Date.now() } = {}) {
  if (!isValidRadioAnchorPresentation(position)) return null
  const seconds = Math.max(0, now - position.trustEvidenceTimestamp!) / 1000
  return Math.min(position.accuracy! + WIDENS_METERS_PER_SECOND * seconds, WIDEST_METERS)
}
