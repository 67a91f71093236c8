import { toRadians } from '@/lib/distanceMeters'
import { lengthsAlong, metersFromLine, pointAlong, toLatLon } from '@/navigation/geometry'
import type { LatLonPair } from '@/navigation/route'

/** Parts of the way at which its label may stand. */
const PARTS = [0.5, 0.4, 0.6, 0.3, 0.7, 0.2, 0.8]

/** The course of a way, without its bends: a long one has tens of thousands of points. */
const MOST_POINTS = 300
const roughly = (line: readonly LatLonPair[]) =>
  line.filter((_, index) => index % Math.ceil(line.length / MOST_POINTS) === 0 || index === line.length - 1)

/** How far two labels stand from each other. They are twice as wide as high. */
const apart = ([lat, lon]: LatLonPair, [otherLat, otherLon]: LatLonPair) =>
  Math.hypot(lat - otherLat, ((lon - otherLon) * Math.cos(toRadians(lat))) / 2)

const most = (places: readonly LatLonPair[], measure: (place: LatLonPair) => number) =>
  places.reduce((best, place) => (measure(place) > measure(best) ? place : best))

/**
 * For each route, a point for its label: away from the other routes, so that it can't be taken for theirs, and as far
 * as possible from `signs` and the labels before it.
 */
export function routeLabelPlaces(
  lines: readonly (readonly LatLonPair[])[],
  signs: readonly LatLonPair[] = [],
): LatLonPair[] {
  const courses = lines.map(roughly)
  const chosen: LatLonPair[] = []
  for (const [index, line] of lines.entries()) {
    const length = lengthsAlong(line).at(-1)!
    const others = courses.filter((_, other) => other !== index)
    const places = PARTS.map(part => pointAlong(line, part * length))
    const rooms = places.map(place =>
      Math.min(...others.map(other => metersFromLine(toLatLon(place), other))),
    )
    const ownPlaces = places.filter((_, at) => rooms[at]! >= Math.max(...rooms) / 2)
    const taken = [...signs, ...chosen]
    chosen.push(most(ownPlaces, place => Math.min(...taken.map(other => apart(place, other)))))
  }
  return chosen
}
