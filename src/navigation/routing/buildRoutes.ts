import type { LatLon } from '@/lib/parseLatLon'
import type { NavigationRoute } from '../route'

/** Picks one of the routes that the service has answered with, or none. */
export type RouteChoice = (routes: readonly NavigationRoute[]) => NavigationRoute | null

export interface RouteBuildOptions {
  avoidFerries?: boolean
  signal?: AbortSignal
  /** Without it, the quickest one is taken. */
  choose?: RouteChoice
}

/** What the engine asks for; the routing room is about to fill it in. */
export async function buildNavigationRoute(
  _from: LatLon,
  _to: LatLon,
  _options: RouteBuildOptions = {},
): Promise<NavigationRoute | null> {
  throw new Error('Not there yet')
}
