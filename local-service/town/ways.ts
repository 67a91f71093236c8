import { distanceMeters } from '../../src/lib/distanceMeters'
import type { LatLon } from '../../src/lib/parseLatLon'
import { streetNear, type Street } from './town'

/** A part of a way that leads straight north, east, south or west. */
export interface Stretch {
  from: LatLon
  to: LatLon
  /** None between a street and a place beside it. */
  street?: Street
  /** In metres and seconds. */
  distance: number
  duration: number
}

export type Way = Stretch[]

const shortestStretch = 0.5
const kmPerHour = { avenue: 60, street: 40, beside: 15 }

/** Up to three ways along the streets: each takes another one across, from the start's street to the destination's. */
export function waysBetween(start: LatLon, destination: LatLon): Way[] {
  const [from, to] = [onMap(start), onMap(destination)]
  const [first, last] = [streetNear('northSouth', from.x), streetNear('northSouth', to.x)]
  if (first.at === last.at) return [drive(start, [first.at, from.y], [first.at, to.y, first], [to.x, to.y])]
  return [0, -1, 1].map(further => {
    const across = streetNear('westEast', (from.y + to.y) / 2, further)
    return drive(
      start,
      [first.at, from.y],
      [first.at, across.at, first],
      [last.at, across.at, across],
      [last.at, to.y, last],
      [to.x, to.y],
    )
  })
}

/** The streets that people read on the map around them: the nearest of each name, where it passes them. */
export function streetsAround(here: LatLon) {
  const { x, y } = onMap(here)
  return [-4, -3, -2, -1, 0, 1, 2, 3].flatMap(further => {
    const [down, across] = [streetNear('northSouth', x, further), streetNear('westEast', y, further)]
    return [
      { name: down.name, ...onEarth({ x: down.at, y }) },
      { name: across.name, ...onEarth({ x, y: across.at }) },
    ]
  })
}

function drive(start: LatLon, ...corners: [x: number, y: number, along?: Street][]): Way {
  let from = start
  const stretches = corners.map(([x, y, street]) => {
    const to = onEarth({ x, y })
    const distance = distanceMeters(from, to)
    const speed = kmPerHour[!street ? 'beside' : street.isAvenue ? 'avenue' : 'street']
    const stretch = { from, to, street, distance, duration: (distance * 3.6) / speed }
    from = to
    return stretch
  })
  return stretches.filter(({ distance }) => distance >= shortestStretch)
}

/** Where a place lies on the square map, and back. */
const onMap = ({ lat, lon }: LatLon) => ({
  x: (lon + 180) / 360,
  y: (1 - Math.asinh(Math.tan((lat * Math.PI) / 180)) / Math.PI) / 2,
})
const onEarth = ({ x, y }: { x: number; y: number }): LatLon => ({
  lat: toMicrodegrees((Math.atan(Math.sinh(Math.PI * (1 - 2 * y))) * 180) / Math.PI),
  lon: toMicrodegrees(x * 360 - 180),
})
const toMicrodegrees = (degrees: number) => Math.round(degrees * 1e6) / 1e6

export const lengthOf = (way: Way) => way.reduce((meters, { distance }) => meters + distance, 0)

/** The points of a way. */
export const lineOf = (way: Way): LatLon[] => [way[0]!.from, ...way.map(({ to }) => to)]

/** How many metres a place lies beside a way. */
export const metersBeside = (way: Way, { lat, lon }: LatLon) =>
  Math.min(
    ...way.map(({ from, to }) =>
      distanceMeters(
        { lat, lon },
        { lat: within(lat, from.lat, to.lat), lon: within(lon, from.lon, to.lon) },
      ),
    ),
  )
const within = (value: number, one: number, other: number) =>
  Math.min(Math.max(value, Math.min(one, other)), Math.max(one, other))

/** The place so many metres from the beginning of a way, or its end. */
export function placeAlong(way: Way, meters: number): LatLon {
  for (const { from, to, distance } of way) {
    const part = meters / distance
    if (part < 1) {
      return { lat: from.lat + (to.lat - from.lat) * part, lon: from.lon + (to.lon - from.lon) * part }
    }
    meters -= distance
  }
  return way.at(-1)!.to
}
