import type { ExpressionSpecification } from 'maplibre-gl'
import type { LatLon } from '@/lib/parseLatLon'

const EARTH_RADIUS = 6_371_000
const CORNERS = 48
const degrees = (radians: number) => (radians * 180) / Math.PI

/** A circle on the ground, as longitudes and latitudes. */
export function circleAround({ lat, lon }: LatLon, meters: number): [lon: number, lat: number][] {
  const size = degrees(meters / EARTH_RADIUS)
  const narrowing = Math.cos((lat * Math.PI) / 180)
  return Array.from({ length: CORNERS + 1 }, (_, corner) => {
    const angle = (2 * Math.PI * corner) / CORNERS
    return [lon + (size * Math.sin(angle)) / narrowing, lat + size * Math.cos(angle)]
  })
}

const FILLED = 0.14
const AROUND_EARTH = 40_075_017
const TILE = 512

/** A circle that grows beyond the window fades, or it would only colour the whole map. */
export function radioFillOpacity(
  meters: number,
  latitude: number,
  { width, height }: { width: number; height: number },
): ExpressionSpecification {
  const metersPerPixel = (AROUND_EARTH * Math.cos((latitude * Math.PI) / 180)) / TILE
  const zoomWhereRadiusIs = (pixels: number) => Math.log2((pixels * metersPerPixel) / meters)
  return [
    'interpolate',
    ['exponential', 2],
    ['zoom'],
    zoomWhereRadiusIs(Math.min(width, height) / 2),
    FILLED,
    zoomWhereRadiusIs(Math.hypot(width, height) / 2),
    0,
  ]
}
