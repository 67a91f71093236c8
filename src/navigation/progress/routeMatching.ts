import type { LatLon } from '@/lib/parseLatLon'
import type { NavigationRoute } from '../route'
import { matchRoutePosition, type MeasuredMotion, type RouteMatch } from './matchRoutePosition'

/** After so many positions beside the route, people may come back to it anywhere. */
const LOST_AFTER = 3

/** Follows somebody along the route that they drive, from one position to the next. */
export function createRouteMatching(currentRoute: () => NavigationRoute | null) {
  let followed: NavigationRoute | null = null
  let segment: number | null = null
  let misses = 0

  /** Null when there is no route. */
  return function matchPosition(place: LatLon, motion: MeasuredMotion = {}): RouteMatch | null {
    const route = currentRoute()
    if (route !== followed) {
      followed = route
      segment = null
    }
    if (!route) return null

    const { lat, lon } = place
    const match = matchRoutePosition({
      ...motion,
      lat,
      lon,
      geometry: route.geometry,
      previousSegmentIndex: segment,
    })
    misses = match.matched ? 0 : misses + 1
    if (match.matched) segment = match.segmentIndex
    else if (misses >= LOST_AFTER) segment = null
    return match
  }
}
