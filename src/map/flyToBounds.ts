import { latLngBounds, point, type LatLngBounds } from 'leaflet'
import type { LatLon } from '@/lib/parseLatLon'
import type { MapStage } from './mapStage'

interface Options {
  /** Pixels that stay free around it. */
  margin: number
  /** Pixels of the map that something else covers. */
  covered?: { above: number; below: number }
  closest?: number
  seconds?: number
}

/** Shows a part of the world, as near as possible. */
export function flyToBounds(
  { map, flyTo }: MapStage,
  bounds: LatLngBounds,
  {
    margin,
    covered: { above, below } = { above: 0, below: 0 },
    closest = map.getMaxZoom(),
    seconds,
  }: Options,
) {
  const free = point(2 * margin, 2 * margin + above + below)
  const zoom = Math.min(map.getBoundsZoom(bounds, false, free), closest)
  const corners = [bounds.getSouthWest(), bounds.getNorthEast()].map(corner => map.project(corner, zoom))
  const middle = corners[0]!.add(corners[1]!).divideBy(2)
  const { lat, lng: lon } = map.unproject(middle.add([0, (below - above) / 2]), zoom)
  flyTo({ lat, lon }, zoom, seconds)
}

export const flyToBoth = (stage: MapStage, [one, other]: [LatLon, LatLon], options: Options) =>
  flyToBounds(stage, latLngBounds([one.lat, one.lon], [other.lat, other.lon]), options)
