import { readNumber } from './unknown.ts'

export interface LatLon {
  lat: number
  lon: number
}

/** A place as it comes from outside, where numbers may be texts; null for what is nowhere on earth. */
export function parseLatLon(latitude: unknown, longitude: unknown): LatLon | null {
  const [lat, lon] = [readNumber(latitude), readNumber(longitude)]
  return Math.abs(lat) <= 90 && Math.abs(lon) <= 180 ? { lat, lon } : null
}
