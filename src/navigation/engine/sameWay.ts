import { pairTrafficRoutes } from '../durations/applyTrafficDurations'
import { lengthsAlong, restOf } from '../geometry'
import type { NavigationRoute } from '../route'

/** Of the routes from where the driver is now, the one that goes on along the way that they have chosen. */
export function findSameWay(chosen: NavigationRoute, driven: number, routes: readonly NavigationRoute[]) {
  const { geometry, distance } = chosen
  const behind = (driven / distance) * lengthsAlong(geometry).at(-1)!
  const rest = { geometry: restOf(geometry, behind) }
  const [pair] = rest.geometry.length > 1 ? pairTrafficRoutes([rest], routes) : []
  return pair ? routes[pair.trafficIndex]! : null
}
