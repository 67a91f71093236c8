import { parseLatLon, type LatLon } from '@/lib/parseLatLon'
import { asRecord } from '@/lib/unknown'
import { applyTrafficDurations } from '../durations/applyTrafficDurations'
import { fetchTrafficRoutes } from '../durations/fetchTrafficRoutes'
import type { NavigationRoute } from '../route'
import { fetchRoutes, noFerryRouteError } from './fetchRoutes'
import { pickQuickestRoute } from './pickRoute'
import { computeHazardPenalty, computeTrafficPenalty } from './routePenalties'

/** Picks one of the routes that the service has answered with, or none. */
export type RoutePicker = (routes: readonly NavigationRoute[]) => NavigationRoute | null

interface RouteBuildOptions {
  avoidFerries?: boolean
  /** Ends the build; its reason is the failure then. */
  signal?: AbortSignal
}

/** The ways to drive from one place to another, with the traffic and what drivers have reported along them. */
export async function buildRouteAlternatives(
  origin: LatLon,
  destination: LatLon,
  { maxAlternatives = 2, avoidFerries, signal }: RouteBuildOptions & { maxAlternatives?: number } = {},
): Promise<NavigationRoute[]> {
  if (![origin, destination].every(({ lat, lon }) => parseLatLon(lat, lon))) {
    throw new Error('Невалидные координаты')
  }
  const planned = await fetchRoutes([origin, destination], { avoidFerries, signal })
  const routes = planned.slice(0, maxAlternatives + 1)
  if (avoidFerries && !routes.every(isFerryFree)) throw noFerryRouteError()

  const alternatives = routes.length - 1
  const traffic = await fetchTrafficRoutes(origin, destination, { alternatives, signal })
  if (traffic) applyTrafficDurations(routes, traffic)

  return routes.map(route => {
    const avoidPenalty = Math.max(computeHazardPenalty(route), route.communityHazardPenaltySeconds)
    const trafficPenalty = computeTrafficPenalty(route)
    const durationWithEvents = route.duration + avoidPenalty + trafficPenalty
    return { ...route, avoidFerries, avoidPenalty, trafficPenalty, durationWithEvents }
  })
}

/** One way to drive: the quickest, or what `choose` picks from all that there are. */
export async function buildNavigationRoute(
  origin: LatLon,
  destination: LatLon,
  { choose = pickQuickestRoute, ...options }: RouteBuildOptions & { choose?: RoutePicker } = {},
): Promise<NavigationRoute | null> {
  return choose(await buildRouteAlternatives(origin, destination, { ...options, maxAlternatives: Infinity }))
}

/** Whether a route that was kept from before may stand in for the one that could not be built. */
export const isRecoverableNavigationRouteError = (error: unknown): boolean =>
  error instanceof Error && asRecord(error).recoverable === true

/** How far somebody goes by ferry. */
export const ferryDistanceMeters = ({ steps }: Pick<NavigationRoute, 'steps'>): number =>
  steps.filter(({ mode }) => mode === 'ferry').reduce((meters, { distance }) => meters + distance, 0)

/** A step that doesn't say how one travels may be a ferry. */
export const isFerryFree = ({ steps }: Pick<NavigationRoute, 'steps'>) =>
  steps.length > 0 && steps.every(({ mode }) => mode && mode !== 'ferry')
