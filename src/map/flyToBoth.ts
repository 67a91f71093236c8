import { latLngBounds, point } from 'leaflet'
import type { LatLon } from '@/lib/parseLatLon'
import type { MapStage } from './mapStage'

/** Shows two places at once, as near as possible. */
export function flyToBoth(
  { map, flyTo }: MapStage,
  [one, other]: [LatLon, LatLon],
  { margin, closest = map.getMaxZoom(), seconds }: { margin: number; closest?: number; seconds?: number },
) {
  const ends = latLngBounds([one.lat, one.lon], [other.lat, other.lon])
  const zoom = Math.min(map.getBoundsZoom(ends, false, point(2 * margin, 2 * margin)), closest)
  const corners = [ends.getSouthWest(), ends.getNorthEast()].map(corner => map.project(corner, zoom))
  const { lat, lng: lon } = map.unproject(corners[0]!.add(corners[1]!).divideBy(2), zoom)
  flyTo({ lat, lon }, zoom, seconds)
}
