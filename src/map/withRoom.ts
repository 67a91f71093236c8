import type { Map } from 'leaflet'
import type { LatLon } from '@/lib/parseLatLon'

/** The middle of the map from which there is room above a place for its card. */
export function withRoom(map: Map, { lat, lon }: LatLon, zoom = map.getZoom()): LatLon {
  const middle = map.project([lat, lon], zoom).subtract([0, map.getSize().y / 4])
  const { lat: higher, lng } = map.unproject(middle, zoom)
  return { lat: higher, lon: lng }
}
