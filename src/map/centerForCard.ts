import type { Map } from 'leaflet'
import type { LatLon } from '@/lib/parseLatLon'

const HALF_CARD = 144
const TOOLS = 68

/** The middle of the map from which there is room above a place for its card, and the tools cover none of it. */
export function centerForCard(map: Map, { lat, lon }: LatLon, zoom = map.getZoom()): LatLon {
  const { x, y } = map.getSize()
  // On the smallest phones the tools make way for the card.
  const hasTools = x >= 2 * HALF_CARD + TOOLS
  const aside = hasTools ? Math.max(0, HALF_CARD + TOOLS - x / 2) : 0
  const middle = map.project([lat, lon], zoom).add([aside, -y / 4])
  const there = map.unproject(middle, zoom)
  return { lat: there.lat, lon: there.lng }
}
