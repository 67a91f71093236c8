import { readLocationTimestamp } from '@/location/locationOrdering'
import {
  isCoarseDisplayableLocation,
  isPreciseLocation,
  isRadioApproximateDisplayable,
} from '@/location/locationUsagePolicy'
import type { RoutingOriginOptions } from '../engine/navigationTypes'

/** What an exact position permits: new routes from there, and to have arrived. Null for all others. */
export function toPreciseOriginOptions(position: unknown): RoutingOriginOptions | null {
  const sampleTimestamp = readLocationTimestamp(position)
  const isExact = sampleTimestamp !== null && isPreciseLocation(position)
  return isExact ? { allowRouteRefresh: true, sampleTimestamp } : null
}

/** What a position permits when guidance begins, where a rough one has to do. */
export function toStartOriginOptions(position: unknown): RoutingOriginOptions | null {
  const precise = toPreciseOriginOptions(position)
  // Browsers measure nobody anew who stands still: their position holds now, however old it is.
  if (precise) return { ...precise, sampleTimestamp: Date.now() }
  const sampleTimestamp = readLocationTimestamp(position)
  if (sampleTimestamp === null) return null
  if (isRadioApproximateDisplayable(position))
    return { allowRouteRefresh: true, radioOrigin: true, sampleTimestamp }
  return isCoarseDisplayableLocation(position) ? { approximateOrigin: true, sampleTimestamp } : null
}
