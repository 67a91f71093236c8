interface Point {
  latitude: number
  longitude: number
}

const earthRadiusKm = 6371
const drivingKmPerHour = 40
const longestEstimateMinutes = 180

/** The great circle between two points, in km with one decimal. */
export function distanceKm(a: Point, b: Point) {
  const radians = (degrees: number) => (degrees * Math.PI) / 180
  const halfChord = (from: number, to: number) => Math.sin(radians(to - from) / 2) ** 2
  const along = Math.cos(radians(a.latitude)) * Math.cos(radians(b.latitude))
  const haversine = halfChord(a.latitude, b.latitude) + along * halfChord(a.longitude, b.longitude)
  return Math.round(20 * earthRadiusKm * Math.asin(Math.sqrt(haversine))) / 10
}

/** How far and how long it is to a place; both null from an unknown position. */
export function way(from: Point | null, to: Point) {
  if (!from) return { distance_km: null, eta_minutes: null }
  const distance_km = distanceKm(from, to)
  const minutes = Math.round((distance_km / drivingKmPerHour) * 60)
  return { distance_km, eta_minutes: Math.min(minutes, longestEstimateMinutes) }
}
