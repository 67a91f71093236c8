import { lengthsAlong, metersFromLine, pointAlong, toLatLon } from '@/navigation/geometry'
import type { Point } from '@/navigation/route'

/** Parts of the way at which its minutes may stand. */
const PARTS = [0.5, 0.4, 0.6, 0.3, 0.7, 0.2, 0.8]

/** The course of a way, without its bends: a long one has tens of thousands of points. */
const MOST_POINTS = 300
const roughly = (line: readonly Point[]) =>
  line.filter((_, index) => index % Math.ceil(line.length / MOST_POINTS) === 0 || index === line.length - 1)

/** For each of several ways, where it is farthest from the others: what stands there is surely about this one. */
export function timePlaces(lines: readonly (readonly Point[])[]): Point[] {
  const courses = lines.map(roughly)
  return lines.map((line, index) => {
    const lengths = lengthsAlong(line)
    const others = courses.filter((_, other) => other !== index)
    const places = PARTS.map(part => pointAlong(line, lengths, part * lengths.at(-1)!))
    const room = (place: Point) => Math.min(...others.map(other => metersFromLine(toLatLon(place), other)))
    return places.reduce((best, place) => (room(place) > room(best) ? place : best))
  })
}
