import { distanceMeters, EARTH_RADIUS, toRadians } from '@/lib/distanceMeters'
import { limit } from '@/lib/limit'
import type { LatLon } from '@/lib/parseLatLon'
import type { LatLonPair } from './route'

const degrees = (radians: number) => (radians * 180) / Math.PI

export const toLatLon = ([lat, lon]: LatLonPair): LatLon => ({ lat, lon })

/** A direction as a compass shows it, from 0 to less than 360; null for what is none. */
export function normalizeHeading(value: unknown): number | null {
  const isGiven = typeof value === 'number' || (typeof value === 'string' && value.trim())
  const degrees = isGiven ? Number(value) : NaN
  return Number.isFinite(degrees) ? ((degrees % 360) + 360) % 360 : null
}

/** How far one has to turn from one direction to another: from -180, to the left, to less than 180. */
export const turnBetween = (from: number, to: number) => ((((to - from + 180) % 360) + 360) % 360) - 180

/** Metres east and north of a place. Good for the next few kilometres. */
function metersFrom(place: LatLon, [lat, lon]: LatLonPair) {
  const narrowing = Math.cos(toRadians((lat + place.lat) / 2))
  return {
    east: toRadians(lon - place.lon) * EARTH_RADIUS * narrowing,
    north: toRadians(lat - place.lat) * EARTH_RADIUS,
  }
}

/** The direction in which somebody drives from one point to the other. */
export function bearing(from: LatLonPair, to: LatLonPair): number {
  const { east, north } = metersFrom(toLatLon(from), to)
  return normalizeHeading(degrees(Math.atan2(east, north)))!
}

/** The place so many metres from another one, in a direction. Good for the next few kilometres. */
export function placeTowards({ lat, lon }: LatLon, meters: number, heading: number): LatLon {
  const [angle, way] = [toRadians(heading), degrees(meters / EARTH_RADIUS)]
  return {
    lat: lat + way * Math.cos(angle),
    lon: lon + (way * Math.sin(angle)) / Math.cos(toRadians(lat)),
  }
}

/** The point that lies a part of the way, from 0 to 1, from one point to the other. */
export const pointBetween = (from: LatLonPair, to: LatLonPair, part: number): LatLonPair => [
  from[0] + (to[0] - from[0]) * part,
  from[1] + (to[1] - from[1]) * part,
]

/** The point of a stretch that is nearest to a place, how much of the stretch lies before it, and how far it is. */
export function projectOnto(place: LatLon, from: LatLonPair, to: LatLonPair) {
  const [a, b] = [metersFrom(place, from), metersFrom(place, to)]
  const [east, north] = [b.east - a.east, b.north - a.north]
  const length = east ** 2 + north ** 2
  const part = length ? limit(-(a.east * east + a.north * north) / length, 0, 1) : 0
  return {
    part,
    point: pointBetween(from, to, part),
    meters: Math.hypot(a.east + east * part, a.north + north * part),
  }
}

/** A degree to the north is a little longer than this. */
const DEGREE_METERS = 111_000

/** How far a place is from a line. Whoever wants to know only up to some distance is told faster. */
export function metersFromLine(place: LatLon, line: readonly LatLonPair[], farthest = Infinity) {
  let nearest = Infinity
  line.forEach((to, index) => {
    const from = line[index - 1]
    if (!from) return
    // Most of a long route is far away, and most easily told so.
    const [south, north] = from[0] < to[0] ? [from[0], to[0]] : [to[0], from[0]]
    if (Math.max(south - place.lat, place.lat - north) * DEGREE_METERS > farthest) return
    nearest = Math.min(nearest, projectOnto(place, from, to).meters)
  })
  return nearest
}

const knownLengths = new WeakMap<readonly LatLonPair[], readonly number[]>()

/** For each point of a line, the metres from its beginning. Measured once for each line. */
export function lengthsAlong(line: readonly LatLonPair[]): readonly number[] {
  const known = knownLengths.get(line)
  if (known) return known
  let meters = 0
  const lengths = line.map((point, index) => {
    if (index) meters += distanceMeters(toLatLon(line[index - 1]!), toLatLon(point))
    return meters
  })
  knownLengths.set(line, lengths)
  return lengths
}

/** With more of them each position takes long, and a device has no room to keep the route. */
const MOST_POINTS = 20_000
/** So many in a row may go at once, that also an endless straight is soon gone through. */
const MOST_LEFT_OUT = 30

/** A long line with fewer points: without those that lie, within so many metres, between their neighbours. */
function thinOut(line: readonly LatLonPair[], meters: number) {
  let last = 0
  const kept = [...line.keys()].filter(index => {
    const [from, next] = [line[last]!, line[index + 1]]
    const since = line.slice(last + 1, index + 1)
    const isBetween = (point: LatLonPair) => projectOnto(toLatLon(point), from, next!).meters <= meters
    if (index && next && since.length <= MOST_LEFT_OUT && since.every(isBetween)) return false
    last = index
    return true
  })
  const thin = kept.map(index => line[index]!)
  // Bends that are gone still count: after 1000 km each turn would else be told too late.
  const lengths = lengthsAlong(line)
  knownLengths.set(
    thin,
    kept.map(index => lengths[index]!),
  )
  return thin
}

/** A road as the planner knows it, with no more points than are of use. */
export function readableLine(line: readonly LatLonPair[]): readonly LatLonPair[] {
  for (let meters = 0.5; line.length > MOST_POINTS; meters *= 2) line = thinOut(line, meters)
  return line
}

/** The metres from the beginning of a line to a place on one of its stretches, which are counted from 0. */
export function metersUpTo(line: readonly LatLonPair[], stretch: number, part: number) {
  const lengths = lengthsAlong(line)
  return lengths[stretch]! + part * (lengths[stretch + 1]! - lengths[stretch]!)
}

/** Converts metres driven, as the planner counts them, into metres along the route's line, which differ a little. */
export const toLineMeters = (
  { geometry, distance }: { geometry: readonly LatLonPair[]; distance: number },
  driven: number,
) => (driven / distance) * lengthsAlong(geometry).at(-1)!

/** The point so many metres from the beginning of a line. */
export function pointAlong(line: readonly LatLonPair[], meters: number): LatLonPair {
  const lengths = lengthsAlong(line)
  const found = lengths.findIndex(length => length >= meters)
  const next = found < 0 ? line.length - 1 : Math.max(1, found)
  const [before, after] = [lengths[next - 1]!, lengths[next]!]
  const part = after > before ? limit((meters - before) / (after - before), 0, 1) : 0
  return pointBetween(line[next - 1]!, line[next]!, part)
}

/** So many points at equal distances, from the first of a line to the last. */
export function samplesAlong(line: readonly LatLonPair[], count: number): LatLonPair[] {
  const meters = lengthsAlong(line).at(-1)! / (count - 1)
  return Array.from({ length: count }, (_, index) => pointAlong(line, index * meters))
}

/** What is left of a line after so many metres. */
export function restOf(line: readonly LatLonPair[], meters: number): LatLonPair[] {
  const lengths = lengthsAlong(line)
  return [pointAlong(line, meters), ...line.filter((_, index) => lengths[index]! > meters)]
}
