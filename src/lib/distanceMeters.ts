interface Point {
  lat: number
  lon: number
}

/** In metres. */
export const EARTH_RADIUS = 6_371_000
export const toRadians = (degrees: number) => (degrees * Math.PI) / 180
const halfChord = (from: number, to: number) => Math.sin(toRadians(to - from) / 2) ** 2

/** The way over the ground between two points, in metres. */
export function distanceMeters(a: Point, b: Point): number {
  const along = Math.cos(toRadians(a.lat)) * Math.cos(toRadians(b.lat))
  return 2 * EARTH_RADIUS * Math.asin(Math.sqrt(halfChord(a.lat, b.lat) + along * halfChord(a.lon, b.lon)))
}

/** The same in kilometres, with one decimal. */
export const distanceKm = (a: Point, b: Point) => Math.round(distanceMeters(a, b) / 100) / 10
