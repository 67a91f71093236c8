import type { Map } from 'leaflet'
import type { LatLon } from '@/lib/parseLatLon'

/** Half a card, and the tools beside it. */
const LEAST_RIGHT = 144 + 68

/** The middle of the map from which there is room above a place for its card, and the tools cover none of it. */
export function withRoom(map: Map, { lat, lon }: LatLon, zoom = map.getZoom()): LatLon {
  const { x, y } = map.getSize()
  const middle = map.project([lat, lon], zoom).add([Math.max(0, LEAST_RIGHT - x / 2), -y / 4])
  const there = map.unproject(middle, zoom)
  return { lat: there.lat, lon: there.lng }
}
