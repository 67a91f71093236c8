import { latLngBounds, type LatLngBounds } from 'leaflet'
import type { LatLon } from '@/lib/parseLatLon'
import type { MapStage } from './mapStage'

interface Options {
  /** Pixels that stay free around it. */
  margin: number
  /** Pixels of the map that something else covers. */
  covered?: { above: number; below: number }
  closest?: number
  /** Also between two whole zooms, where the map is less sharp. */
  isExact?: boolean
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
    isExact = false,
    seconds,
  }: Options,
) {
  const [first, last] = [map.project(bounds.getNorthWest(), 0), map.project(bounds.getSouthEast(), 0)]
  const size = last.subtract(first)
  const room = map.getSize().subtract([2 * margin, 2 * margin + above + below])
  const nearest = map.getScaleZoom(Math.min(room.x / size.x, room.y / size.y), 0)
  const zoom = Math.min(isExact ? nearest : Math.floor(nearest), closest)
  const middle = first.add(last).multiplyBy(map.getZoomScale(zoom, 0) / 2)
  const { lat, lng: lon } = map.unproject(middle.add([0, (below - above) / 2]), zoom)
  flyTo({ lat, lon }, zoom, seconds)
}

export const flyToBoth = (stage: MapStage, [one, other]: [LatLon, LatLon], options: Options) =>
  flyToBounds(stage, latLngBounds([one.lat, one.lon], [other.lat, other.lon]), options)
