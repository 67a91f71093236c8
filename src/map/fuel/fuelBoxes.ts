import { wrap, type MapBounds } from '../viewport'

/** In degrees: a larger part of the world is none that somebody looks for fuel in. */
const [HIGHEST, WIDEST] = [0.5, 1]

/** The parts of the world that stations are asked for: two where the view lies on the antimeridian, none where it is too large. */
export function fuelBoxes(view: MapBounds): MapBounds[] {
  const [south, north] = [Math.max(-90, view.south), Math.min(90, view.north)]
  const [height, width] = [north - south, view.east - view.west]
  if (!(height > 0 && height <= HIGHEST && width > 0 && width <= WIDEST)) return []
  const west = wrap(view.west)
  const east = west + width
  if (east <= 180) return [{ south, west, north, east }]
  return [
    { south, west, north, east: 180 },
    { south, west: -180, north, east: east - 360 },
  ]
}
