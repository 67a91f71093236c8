export interface LatLon {
  lat: number
  lon: number
}

const readNumber = (value: unknown) =>
  typeof value === 'number' ? value : typeof value === 'string' && value.trim() ? Number(value) : NaN

/** A place as it comes from outside, where numbers may be texts; null for what is nowhere on earth. */
export function parseLatLon(latitude: unknown, longitude: unknown): LatLon | null {
  const [lat, lon] = [readNumber(latitude), readNumber(longitude)]
  return Math.abs(lat) <= 90 && Math.abs(lon) <= 180 ? { lat, lon } : null
}
