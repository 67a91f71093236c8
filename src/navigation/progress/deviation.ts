import { distanceMeters } from '@/lib/distanceMeters'
import type { LatLon } from '@/lib/parseLatLon'
import { isPreciseLocation } from '@/location/locationUsagePolicy'
import { bearing, projectOnto, turnBetween } from '../geometry'
import { NAV_CONFIG } from '../navConfig'
import type { NavigationPosition } from '../navigationPosition'
import type { NavigationRoute } from '../route'
import { HEADING_SPEED } from './matchRoutePosition'

export interface FollowedRoute {
  route: NavigationRoute
  /** The position that the route was asked for from. */
  builtFrom: LatLon
  /** Somebody was on it, has left it, and isn't back yet. */
  hasLeft?: boolean
}

/** Whoever drives beside the route for so long has left it, however near it is. */
const PERSISTENT_MS = 15_000
/** In m/s. */
const DRIVING = 3
/** In degrees: whoever goes in another direction than the road has turned off it. */
const ASTRAY = 30
/** Whoever has not reached their route yet would only be given the same again. */
const AWAY_METERS = 50

/** In metres. Between high houses positions lie so far beside the road, also on the next street. */
const BESIDE_HOUSES = 80

/** Whether somebody waits, or drives on abreast of the route: they have left it only if that lasts. */
function goesAlong(fix: NavigationPosition, { geometry }: NavigationRoute) {
  const { routeSegmentIndex: index, routeMatchDistance, heading, speed } = fix
  const [from, to] = [geometry[index!], geometry[index! + 1]]
  if (!from || !to || typeof speed !== 'number' || routeMatchDistance! > BESIDE_HOUSES) return false
  if (speed < HEADING_SPEED) return true
  const road = bearing(from, to)
  // Whoever has missed a turn has the route behind them, and not at their side.
  const side = bearing(projectOnto(fix, from, to).point, [fix.lat, fix.lon])
  const isAbreast = Math.abs(Math.abs(turnBetween(road, side)) - 90) < ASTRAY
  return isAbreast && typeof heading === 'number' && Math.abs(turnBetween(heading, road)) < ASTRAY
}

/** Tells when somebody has really left their route, and not only seems to. */
export function createDeviationCheck(currentRoute: () => FollowedRoute | null) {
  let followed: FollowedRoute | null = null
  let hasReached = false
  let count = 0
  let since = 0

  function start(route: FollowedRoute | null) {
    followed = route
    hasReached = false
    count = since = 0
  }

  /** Whether a position speaks for a new route now. */
  return function checkRouteDeviation(fix: NavigationPosition): boolean {
    const current = currentRoute()
    if (current !== followed) start(current)
    hasReached ||= fix.routeMatchReason === 'matched'

    const isAside = fix.routeMatchReason === 'outside-route-corridor' && isPreciseLocation(fix)
    if (!current || !isAside || (!hasReached && distanceMeters(current.builtFrom, fix) < AWAY_METERS)) {
      count = since = 0
      return false
    }

    const now = Date.now()
    if (!since || since > now) since = now
    const { routeMatchDistance, routeMatchThreshold, accuracy, speed } = fix
    const uncertain = Math.max(routeMatchThreshold! + 5, NAV_CONFIG.deviationThreshold + accuracy! / 2)
    const isFar = routeMatchDistance! > uncertain && !goesAlong(fix, current.route)
    count = isFar ? count + 1 : 0
    // Right after the last search none could begin, and whoever has stopped since then leaves nothing any more.
    const hasLeft =
      current.hasLeft ||
      count >= NAV_CONFIG.deviationThresholdCount ||
      (now - since >= PERSISTENT_MS && speed! >= DRIVING)
    if (hasLeft) {
      count = since = 0
      current.hasLeft = hasReached
    }
    return hasLeft
  }
}
