import { parseLatLon } from '@/lib/parseLatLon'
import { lengthsAlong, metersUpTo, pointBetween, projectOnto } from '../geometry'
import type { LatLonPair, NavigationRoute } from '../route'
import type { RouteMatch, RouteSpot } from './matchRoutePosition'

type RouteProgress =
  | { accepted: false; reason: string }
  | {
      accepted: true
      /** As this position alone says it. */
      matchedRouteProgressMeters: number
      /** What lies behind; it never shrinks. */
      routeProgressMeters: number
      currentStepIndex: number
    }

interface ProgressOptions {
  route: NavigationRoute
  match: RouteMatch | null
  previousStepIndex?: number
  previousRouteProgressMeters?: number
}

const MOST_METERS = 50_000_000
const [MOST_POINTS, MOST_STEPS] = [50_000, 5000]
/** Whoever leaps ahead so far may only have come to a road that the route takes twice. */
const LEAP = 50

const isLength = (value: number) => Number.isFinite(value) && value >= 0

function stepsFault({ distance, steps }: NavigationRoute) {
  if (!steps.length) return 'invalid-steps'
  if (steps.length > MOST_STEPS) return 'route-too-large'
  const isStep = ({ index, accumulatedDistance, distance: length }: (typeof steps)[number], place: number) =>
    index === place && isLength(accumulatedDistance) && isLength(length)
  if (!steps.every(isStep)) return 'invalid-steps'

  const rounding = Math.max(2, 0.005 * distance)
  let end = 0
  for (const step of steps) {
    const begin = step.accumulatedDistance
    if (Math.abs(begin - end) > Math.max(0.01, end * 1e-6) || begin > distance + rounding) {
      return 'invalid-step-progress'
    }
    end = begin + step.distance
  }
  return Math.abs(end - distance) > rounding ? 'invalid-step-progress' : null
}

function findFault(route: NavigationRoute) {
  const { distance, geometry } = route
  if (!(distance > 0 && distance <= MOST_METERS)) return 'invalid-route-distance'
  if (geometry.length < 2) return 'invalid-route-geometry'
  if (geometry.length > MOST_POINTS) return 'route-too-large'
  const isLine = geometry.every(point => parseLatLon(...point)) && lengthsAlong(geometry).at(-1)! > 0
  return isLine ? stepsFault(route) : 'invalid-route-geometry'
}

const faults = new WeakMap<NavigationRoute, string | null>()

/** Why nobody's progress on a route can be told, or null. Looked at once for each route. */
function routeFault(route: NavigationRoute) {
  if (!faults.has(route)) faults.set(route, findFault(route))
  return faults.get(route)!
}

/** Whether a place was found on this very line, and not on that of an earlier route. */
function liesOn(geometry: readonly LatLonPair[], { segmentIndex, segmentProgress, ...place }: RouteSpot) {
  const [from, to] = [geometry[segmentIndex], geometry[segmentIndex + 1]]
  if (!from || !to) return false
  const point = pointBetween(from, to, segmentProgress)
  return projectOnto(place, point, point).meters <= 2
}

/** Whether the route comes past a place a second time, so that nobody can tell which time it is. */
function isPassedTwice(geometry: readonly LatLonPair[], spot: RouteSpot, meters: number) {
  const apart = Math.min(20, 0.02 * lengthsAlong(geometry).at(-1)!)
  return geometry.slice(1).some((end, index) => {
    if (Math.abs(index - spot.segmentIndex) <= 1) return false
    const { part, meters: aside } = projectOnto(spot, geometry[index]!, end)
    return aside <= 5 && Math.abs(metersUpTo(geometry, index, part) - meters) > apart
  })
}

/** How far along the route a position brings somebody. It never goes back. */
export function computeRouteProgress(options: ProgressOptions): RouteProgress {
  const { route, match, previousStepIndex = 0, previousRouteProgressMeters = 0 } = options
  const { geometry, distance, steps } = route
  const refuse = (reason: string) => ({ accepted: false, reason }) as const

  if (!match?.matched) return refuse(match?.reason ?? 'unmatched-position')
  const fault = routeFault(route)
  if (fault) return refuse(fault)
  if (!liesOn(geometry, match)) return refuse('stale-route-match')
  const previousStep = steps[previousStepIndex]
  if (!previousStep) return refuse('invalid-previous-progress')

  const alongLine = metersUpTo(geometry, match.segmentIndex, match.segmentProgress)
  const matched = Math.min((alongLine / lengthsAlong(geometry).at(-1)!) * distance, distance)
  const known = Math.min(Math.max(previousStep.accumulatedDistance, previousRouteProgressMeters), distance)
  if (matched > known + LEAP && isPassedTwice(geometry, match, alongLine)) {
    return refuse('ambiguous-route-match')
  }

  const routeProgressMeters = Math.max(matched, known)
  const next = steps.findIndex(
    (step, index) => index > previousStepIndex && step.accumulatedDistance > routeProgressMeters,
  )
  return {
    accepted: true,
    matchedRouteProgressMeters: matched,
    routeProgressMeters,
    currentStepIndex: (next < 0 ? steps.length : next) - 1,
  }
}
