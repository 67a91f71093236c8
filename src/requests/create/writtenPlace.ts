import { parseLatLon, type LatLon } from '@/lib/parseLatLon'

/** The fields in which somebody writes down where help is needed. */
export interface WrittenPlace {
  address: string
  latitude: string
  longitude: string
}

/** What somebody means by them: a point, an address to look up, or nothing that could be found. */
export type MeantPlace =
  | { point: LatLon }
  | { address: string }
  | { mistake: `error.${'latitude' | 'longitude' | 'addressTooShort'}` }

const SHORTEST_ADDRESS = 5

/** Most people write down where they are and go on, without a press on anything else. */
export function readWrittenPlace(written: WrittenPlace): MeantPlace {
  const coordinates = readCoordinates(written)
  const hasCoordinates =
    'point' in coordinates || Boolean(written.latitude.trim() && written.longitude.trim())
  return hasCoordinates || !written.address.trim() ? coordinates : readAddress(written)
}

export function readCoordinates(written: WrittenPlace): MeantPlace {
  const pair = readPair(written.latitude) ?? readPair(written.longitude)
  const { lat, lon } = pair ?? readNumbers(written)
  if (lat === null) return { mistake: 'error.latitude' }
  if (lon === null) return { mistake: 'error.longitude' }
  return { point: { lat, lon } }
}

export function readAddress({ address }: Pick<WrittenPlace, 'address'>): MeantPlace {
  const point = readPair(address)
  if (point) return { point }
  const words = address.trim()
  return words.length < SHORTEST_ADDRESS ? { mistake: 'error.addressTooShort' } : { address: words }
}

/** Both coordinates in one text, as messages and maps give them: "54.70640, 20.51170 (±10 м)". */
export function readPair(text: string): LatLon | null {
  const [, ...pair] = /^(-?\d+[.,]\d+)[,;\s]+(-?\d+[.,]\d+)(?: \(.+\))?$/.exec(text.trim()) ?? []
  const [lat, lon] = pair.map(degrees => degrees.replace(',', '.'))
  return parseLatLon(lat, lon)
}

/** Null for each field that holds no such number of degrees. */
export const readNumbers = ({ latitude, longitude }: WrittenPlace) => ({
  lat: readDegrees(latitude, 90),
  lon: readDegrees(longitude, 180),
})

/** With a point or a comma. */
function readDegrees(text: string, limit: number): number | null {
  const degrees = text.trim() ? Number(text.replace(',', '.')) : NaN
  return Math.abs(degrees) <= limit ? degrees : null
}
