import { pairTrafficRoutes } from '../durations/applyTrafficDurations'
import { lengthsAlong, pointAlong } from '../geometry'
import type { NavigationRoute } from '../route'

/** Of the routes from where the driver is now, the one that goes on along the way that they have chosen. */
export function findSameWay(chosen: NavigationRoute, driven: number, routes: readonly NavigationRoute[]) {
  const { geometry, distance } = chosen
  const lengths = lengthsAlong(geometry)
  const behind = (driven / distance) * lengths.at(-1)!
  const ahead = geometry.filter((_, index) => lengths[index]! > behind)
  if (!ahead.length) return null
  const rest = { geometry: [pointAlong(geometry, lengths, behind), ...ahead] }
  const [pair] = pairTrafficRoutes([rest], routes)
  return pair ? routes[pair.trafficIndex]! : null
}
