import { parseLatLon, type LatLon } from '@/lib/parseLatLon'
import { asRecord, isRecord } from '@/lib/unknown'
import { hasSpoofRadioProvenance, isValidRadioAnchorPresentation } from '@/location/locationUsagePolicy'
import { normalizeHeading } from '../geometry'
import type { NavigationPosition } from '../navigationPosition'
import type { Point } from '../route'

export const NAVIGATION_ORIENTATION = Object.freeze({
  /** North is at the top, and the arrow turns with the course. */
  NORTH_UP: 'north-up',
  /** The map turns with the course and is seen from behind the car. */
  COURSE_UP: 'course-up',
})
export type NavigationOrientation = (typeof NAVIGATION_ORIENTATION)[keyof typeof NAVIGATION_ORIENTATION]

export const normalizeNavigationOrientation = (value: unknown): NavigationOrientation =>
  value === NAVIGATION_ORIENTATION.COURSE_UP ? value : NAVIGATION_ORIENTATION.NORTH_UP

const isCourseUp = (orientation: NavigationOrientation) => orientation === NAVIGATION_ORIENTATION.COURSE_UP

/** How the map lies for somebody who drives in a direction. */
export const mapAttitude = (orientation: NavigationOrientation, course: number) =>
  isCourseUp(orientation) ? { bearing: course, pitch: 46 } : { bearing: 0, pitch: 0 }

/** Where a position is drawn: on the road, when it belongs there. */
export const readDisplayPoint = ({ lat, lon, displayLat, displayLon }: NavigationPosition): LatLon | null =>
  parseLatLon(displayLat ?? lat, displayLon ?? lon)

/** The faster somebody drives, the farther they see: up to 1.5 levels between 18 and 90 km/h, in quarters. */
export function navigationTargetZoom(speed: number | null | undefined, orientation: NavigationOrientation) {
  const nearest = isCourseUp(orientation) ? 17.25 : 16.75
  const haste = Math.min(Math.max(((speed ?? 0) - 5) / 20, 0), 1)
  return haste ? Math.round(4 * (nearest - 1.5 * haste)) / 4 : nearest
}

/** The direction somebody drives in. It stays as it was while nothing tells it surely. */
function findCourse(position: NavigationPosition, previous: number): number {
  const speed = position.speed ?? 0
  const alongRoute = position.routeMatched ? normalizeHeading(position.routeBearing) : null
  if (isValidRadioAnchorPresentation(position)) {
    return (position.radioMotionDecision === 'continuous' ? alongRoute : null) ?? previous
  }
  if (alongRoute !== null && speed >= 1.5) return alongRoute
  return (speed >= 0.8 ? normalizeHeading(position.heading) : null) ?? previous
}

/** What the camera shows of a position; null for one that nobody vouches for. */
export function buildNavigationCameraPresentation(
  position: NavigationPosition,
  orientation: NavigationOrientation,
  previousCourse = 0,
) {
  const byRadio = hasSpoofRadioProvenance(position)
  const point = readDisplayPoint(position)
  if (!point || position.isSpoofed || (byRadio && !isValidRadioAnchorPresentation(position))) return null
  const course = findCourse(position, previousCourse)
  return {
    point,
    course,
    /** How the arrow stands on the screen. */
    markerRotation: isCourseUp(orientation) ? 0 : course,
    zoom: navigationTargetZoom(position.speed, orientation),
    allowAutoRecenter: !byRadio || position.allowAutoRecenter === true,
  }
}

/** How long the way to a new position takes: whoever drives glides on until the next one comes. */
export function cameraAnimation(sinceLastMs: number, speed: number | null | undefined) {
  const isDriving = (speed ?? 0) >= 0.8
  const ms = isDriving && sinceLastMs > 0 ? Math.min(Math.max(Math.round(sinceLastMs), 300), 2500) : 360
  return { ms, even: isDriving }
}

const WIDENS_METERS_PER_SECOND = 70
const WIDEST_METERS = 5000

/** How far somebody may be from where the radio stations place them, the longer ago the farther. */
export function radioUncertaintyRadius(position: NavigationPosition, { now = Date.now() } = {}) {
  if (!isValidRadioAnchorPresentation(position)) return null
  const evidenceAgeMs = Math.max(0, now - position.trustEvidenceTimestamp!)
  const radiusMeters = position.accuracy! + (WIDENS_METERS_PER_SECOND * evidenceAgeMs) / 1000
  return { radiusMeters: Math.min(radiusMeters, WIDEST_METERS), evidenceAgeMs }
}

/** The points of a line as anybody may give it, GeoJSON among them, with the order of their two numbers. */
function readRouteGeometry(route: unknown): { points: unknown[]; lonFirst: boolean } | null {
  if (Array.isArray(route)) return { points: route, lonFirst: false }
  if (!isRecord(route)) return null
  const { type, geometry, coordinates, coordinateOrder } = route
  if (geometry) return readRouteGeometry(geometry)
  if (!Array.isArray(coordinates)) return null
  return { points: coordinates, lonFirst: type === 'LineString' || coordinateOrder === 'lon-lat' }
}

function readPoint(value: unknown, lonFirst: boolean): LatLon | null {
  if (Array.isArray(value))
    return lonFirst ? parseLatLon(value[1], value[0]) : parseLatLon(value[0], value[1])
  const { lat, latitude, lon, lng, longitude } = asRecord(value)
  return parseLatLon(lat ?? latitude, lon ?? lng ?? longitude)
}

/** A line to draw, without points that are none or stand twice; empty when nothing of it is left. */
export function normalizeRouteLatLons(route: unknown): Point[] {
  const { points, lonFirst } = readRouteGeometry(route) ?? { points: [], lonFirst: false }
  const line: Point[] = []
  for (const value of points) {
    const point = readPoint(value, lonFirst)
    const last = line.at(-1)
    if (point && !(last?.[0] === point.lat && last[1] === point.lon)) line.push([point.lat, point.lon])
  }
  return line.length > 1 ? line : []
}
