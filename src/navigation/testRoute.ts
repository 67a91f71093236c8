import { lengthsAlong } from './geometry'
import type { LatLonPair, NavigationRoute } from './route'
import { noKnownHazards } from './routing/readRoutes'

/** For tests: a point so many metres east and north of the town's centre. */
export const at = (east: number, north: number): LatLonPair => [
  54.7 + north / 111_194.93,
  20.5 + east / (111_194.93 * Math.cos((54.7 * Math.PI) / 180)),
]

/** For tests: a route along some points, with a maneuver at each. */
export function testRoute(
  geometry: readonly LatLonPair[],
  changes: Partial<NavigationRoute> = {},
): NavigationRoute {
  const lengths = lengthsAlong(geometry)
  const distance = lengths.at(-1)!
  const steps = geometry.map((location, index) => ({
    index,
    distance: (lengths[index + 1] ?? distance) - lengths[index]!,
    duration: 60,
    accumulatedDistance: lengths[index]!,
    icon: 'straight',
    maneuver: 'continue',
    name: '',
    location,
  }))
  return {
    id: 0,
    distance,
    duration: distance / 10,
    geometry,
    steps,
    ...noKnownHazards,
    ...changes,
  }
}
