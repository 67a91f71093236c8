import { pairTrafficRoutes } from '../durations/applyTrafficDurations'
import { restOf, toLineMeters } from '../geometry'
import type { NavigationRoute } from '../route'

/** Of the routes from where the driver is now, the one that goes on along the way that they have chosen. */
export function findSameWay(chosen: NavigationRoute, driven: number, routes: readonly NavigationRoute[]) {
  const rest = { geometry: restOf(chosen.geometry, toLineMeters(chosen, driven)) }
  const [pair] = rest.geometry.length > 1 ? pairTrafficRoutes([rest], routes) : []
  return pair ? routes[pair.trafficIndex]! : null
}
