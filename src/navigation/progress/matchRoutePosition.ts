import { limit } from '@/lib/limit'
import { parseLatLon, type LatLon } from '@/lib/parseLatLon'
import { bearing, normalizeHeading, projectOnto, turnBetween } from '../geometry'
import { NAV_CONFIG } from '../navConfig'
import type { LatLonPair } from '../route'

/** A place on the route. Its stretches lie between one point and the next, and are counted from 0. */
export interface RouteSpot extends LatLon {
  /** From the position to here. */
  distanceMeters: number
  segmentIndex: number
  /** The part of the stretch that lies behind, from 0 to 1. */
  segmentProgress: number
  segmentBearing: number
  /** Between the course and the road, in degrees; null when the course says nothing. */
  headingDifference: number | null
}

type MissReason = 'invalid-position' | 'accuracy-too-low' | 'route-unavailable' | 'outside-route-corridor'

/** Where on the route a position belongs, or why nowhere, with the nearest place then. */
export type RouteMatch = {
  /** How far from the route the position may lie. */
  thresholdMeters: number
} & (
  | ({ matched: true; reason: 'matched' } & RouteSpot)
  | ({ matched: false; reason: MissReason } & { [Key in keyof RouteSpot]: RouteSpot[Key] | null })
)

/** How somebody moves, as far as it is known. */
export interface MeasuredMotion {
  accuracyMeters?: number | null
  speedMps?: number | null
  headingDegrees?: number | null
}

interface RoutePosition extends LatLon, MeasuredMotion {
  geometry: readonly LatLonPair[]
  /** Where the last position belonged: people go on from there. */
  previousSegmentIndex?: number | null
  maxDistanceMeters?: number
}

const WORST_ACCURACY = 150
/** The stretches around the last one among which the next is looked for first. */
const [BEHIND, AHEAD] = [16, 96]
/** Slower than this, in m/s, a course is a guess. */
export const HEADING_SPEED = 1.5

/** The faster somebody goes and the rougher the position, the further from the road it may lie. */
function corridor(speed: number, accuracy: number, most: number) {
  const [base, factor] = speed < 0.8 ? [12, 0.8] : [speed < 4 ? 22 : speed < 14 ? 32 : 40, 1.15]
  return Math.round(limit(Math.max(base, limit(accuracy, 3, 100) * factor), 10, limit(most, 12, 65)))
}

/** In metres: going back is unlikely, and so is a leap ahead. */
function leapPenalty(stretches: number) {
  return stretches < 0 ? Math.min(-1.5 * stretches, 80) : Math.max(0, 0.2 * (stretches - 30))
}

/** In metres: nobody drives across the road, and hardly anybody against their own way. */
function turnPenalty(degrees: number) {
  return 0.25 * limit(degrees - 25, 0, 65) + 0.9 * Math.max(0, degrees - 90)
}

interface Search {
  geometry: readonly LatLonPair[]
  position: LatLon
  /** The course, if it says anything. */
  heading: number | null
}

/** The most likely place among some stretches of the route. */
export function findBestRouteSegment(
  { geometry, position, heading }: Search,
  first = 0,
  last = geometry.length - 2,
  previous: number | null = null,
) {
  let best: { spot: RouteSpot; score: number } | null = null
  for (let index = first; index <= last; index++) {
    const [from, to] = [geometry[index]!, geometry[index + 1]!]
    const { point, part, meters } = projectOnto(position, from, to)
    const leap = previous === null ? 0 : leapPenalty(index - previous)
    if (best && meters + leap >= best.score) continue

    const segmentBearing = bearing(from, to)
    const headingDifference = heading === null ? null : Math.abs(turnBetween(heading, segmentBearing))
    const score = meters + leap + turnPenalty(headingDifference ?? 0)
    if (best && score >= best.score) continue
    const spot = {
      lat: point[0],
      lon: point[1],
      distanceMeters: meters,
      segmentIndex: index,
      segmentProgress: part,
      segmentBearing,
      headingDifference,
    }
    best = { spot, score }
  }
  return best
}

const NOWHERE = {
  distanceMeters: null,
  segmentIndex: null,
  segmentProgress: null,
  segmentBearing: null,
  headingDifference: null,
}

/** Puts a position on the road that it most likely belongs to. */
export function matchRoutePosition(options: RoutePosition): RouteMatch {
  const { geometry, accuracyMeters, previousSegmentIndex: previous = null } = options
  const position = parseLatLon(options.lat, options.lon)
  const miss = (reason: MissReason): RouteMatch => {
    const { lat = null, lon = null } = position ?? {}
    return { matched: false, reason, thresholdMeters: 0, lat, lon, ...NOWHERE }
  }
  if (!position) return miss('invalid-position')
  if (accuracyMeters && accuracyMeters > WORST_ACCURACY) return miss('accuracy-too-low')
  if (geometry.length < 2) return miss('route-unavailable')

  const speed = Math.max(0, options.speedMps || 0)
  const most = options.maxDistanceMeters ?? NAV_CONFIG.snapToRouteDistance
  const thresholdMeters = corridor(speed, accuracyMeters || 15, most)
  const heading = speed >= HEADING_SPEED ? normalizeHeading(options.headingDegrees) : null
  const search = { geometry, position, heading }

  const end = geometry.length - 2
  const isKnown = previous !== null && previous <= end
  // Whoever waits at a light hasn't turned round, though the way back may lie nearer to a rough position.
  const [behind, ahead] = speed < HEADING_SPEED ? [1, 1] : [BEHIND, AHEAD]
  let best = isKnown
    ? findBestRouteSegment(search, Math.max(0, previous - behind), Math.min(end, previous + ahead), previous)!
    : findBestRouteSegment(search)!
  if (isKnown && best.spot.distanceMeters > thresholdMeters) {
    const anywhere = findBestRouteSegment(search)!
    if (anywhere.score < best.score) best = anywhere
  }
  return best.spot.distanceMeters > thresholdMeters
    ? { matched: false, reason: 'outside-route-corridor', thresholdMeters, ...best.spot }
    : { matched: true, reason: 'matched', thresholdMeters, ...best.spot }
}
