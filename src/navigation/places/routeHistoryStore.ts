import * as v from 'valibot'
import { isValidLatLon } from '@/location/locationFix'
import type { LatLon } from '@/lib/parseLatLon'
import { OWNED_PLACES_KEYS } from '@/server/ownedPlaces'
import { createStoredList, placeFields } from './createStoredList'

export const ROUTE_HISTORY_LIMIT = 50

const RouteHistoryEntry = v.object({
  id: v.number(),
  from: v.object(placeFields),
  to: v.pipe(
    v.object(placeFields),
    v.check(({ lat, lon }) => isValidLatLon(lat, lon)),
  ),
  createdAt: v.string(),
})
export type RouteHistoryEntry = v.InferOutput<typeof RouteHistoryEntry>

const history = createStoredList(OWNED_PLACES_KEYS.drives, RouteHistoryEntry)

/** Where somebody has driven, the newest first, each destination once. */
export const readRouteHistory = history.read
export const getRecentRoutes = (count = 10) => readRouteHistory().slice(0, count)

/** Some ten metres apart, two places are the same destination. */
const destinationOf = ({ to }: RouteHistoryEntry) => `${to.lat.toFixed(4)},${to.lon.toFixed(4)}`

export function addRouteHistoryEntry(from: LatLon & { name: string }, to: LatLon & { name: string }) {
  if (!to.lat || !to.lon) return
  const pick = ({ lat, lon, name }: typeof to) => ({ lat, lon, name })
  const entry = { id: Date.now(), from: pick(from), to: pick(to), createdAt: new Date().toISOString() }
  const others = readRouteHistory().filter(other => destinationOf(other) !== destinationOf(entry))
  history.write([entry, ...others].slice(0, ROUTE_HISTORY_LIMIT))
}

export const removeRouteHistoryEntry = (id: number) =>
  history.write(readRouteHistory().filter(entry => entry.id !== id))
export const clearRouteHistory = history.clear
