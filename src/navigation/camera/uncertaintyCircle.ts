import type { ExpressionSpecification } from 'maplibre-gl'
import { toRadians } from '@/lib/distanceMeters'
import type { LatLon } from '@/lib/parseLatLon'
import { placeTowards } from '../geometry'

const CORNERS = 48

/** A circle on the ground, as longitudes and latitudes. */
export const circleAround = (center: LatLon, meters: number): [lon: number, lat: number][] =>
  Array.from({ length: CORNERS + 1 }, (_, corner) => {
    const { lat, lon } = placeTowards(center, meters, (360 * corner) / CORNERS)
    return [lon, lat]
  })

const FILLED = 0.14
const AROUND_EARTH = 40_075_017
const TILE = 512

/** A circle that grows beyond the window fades, or it would only colour the whole map. */
export function uncertaintyFillOpacity(
  meters: number,
  latitude: number,
  { width, height }: { width: number; height: number },
): ExpressionSpecification {
  const metersPerPixel = (AROUND_EARTH * Math.cos(toRadians(latitude))) / TILE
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
