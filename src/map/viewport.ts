import type { Map } from 'leaflet'

export interface MapBounds {
  north: number
  south: number
  east: number
  west: number
}

export function boundsOf(map: Map): MapBounds {
  const view = map.getBounds()
  return { north: view.getNorth(), south: view.getSouth(), east: view.getEast(), west: view.getWest() }
}

/** The service counts longitudes from −180° to just below 180°; the map counts on past them. */
export const wrap = (longitude: number) =>
  longitude >= -180 && longitude < 180 ? longitude : ((((longitude + 180) % 360) + 360) % 360) - 180

/** What the service is told of the part of the world in view; null when that makes no sense. */
export function describeViewport({ north, south, east, west }: MapBounds) {
  const isSound = [north, south, east, west].every(Number.isFinite) && north <= 90 && south >= -90
  if (!isSound || north < south) return null
  const isWholeWorld = Math.abs(east - west) >= 360
  const sides = isWholeWorld ? { east: 180, west: -180 } : { east: wrap(east), west: wrap(west) }
  return { protocol: 2, bounds: { north, south, ...sides } }
}
