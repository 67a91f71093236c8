import type { LatLon } from '@/lib/parseLatLon'
import { pairTrafficRoutes } from '../durations/applyTrafficDurations'
import { metersUpTo, restOf } from '../geometry'
import { NAV_CONFIG } from '../navConfig'
import { findBestRouteSegment } from '../progress/matchRoutePosition'
import type { LatLonPair, NavigationRoute } from '../route'
import { pickQuickestRoute } from '../routing/pickRoute'

/** Of the routes from where the driver is now, the one along the rest of their way, after so many metres of its line. */
export function findSameWay(way: readonly LatLonPair[], meters: number, routes: readonly NavigationRoute[]) {
  const rest = { geometry: restOf(way, meters) }
  const [pair] = rest.geometry.length > 1 ? pairTrafficRoutes([rest], routes) : []
  return pair ? routes[pair.trafficIndex]! : null
}

/** The way that a driver has chosen, also if they have driven on since. Whoever has left it gets the quickest. */
export function keepToWay(chosen: NavigationRoute, position: LatLon, routes: readonly NavigationRoute[]) {
  const { geometry } = chosen
  const { spot } = findBestRouteSegment({ geometry, position, heading: null })!
  const same = findSameWay(geometry, metersUpTo(geometry, spot.segmentIndex, spot.segmentProgress), routes)
  // From a little further on the planner may name other ways, and not this one.
  const isOnIt = spot.distanceMeters <= NAV_CONFIG.snapToRouteDistance
  return same ?? (isOnIt ? chosen : pickQuickestRoute(routes))
}
