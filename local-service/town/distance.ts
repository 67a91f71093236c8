import * as earth from '../../src/lib/distanceMeters'

interface Point {
  latitude: number
  longitude: number
}

const drivingKmPerHour = 40
const longestEstimateMinutes = 180

const onEarth = ({ latitude: lat, longitude: lon }: Point) => ({ lat, lon })
export const distanceKm = (a: Point, b: Point) => earth.distanceKm(onEarth(a), onEarth(b))

/** How far and how long it is to a place; both null from an unknown position. */
export function way(from: Point | null, to: Point) {
  if (!from) return { distance_km: null, eta_minutes: null }
  const distance_km = distanceKm(from, to)
  const minutes = Math.round((distance_km / drivingKmPerHour) * 60)
  return { distance_km, eta_minutes: Math.min(minutes, longestEstimateMinutes) }
}
