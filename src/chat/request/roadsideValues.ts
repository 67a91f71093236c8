import { isRecord } from '@/lib/unknown'

/* How the values of a help request and of its live events are read: what isn't certain counts as unknown. */

type AnyRecord = Readonly<Record<string, unknown>>

const LONGEST_ID = 128

export function normalizeRoadsideId(value: unknown): string | null {
  if (typeof value === 'number') return Number.isSafeInteger(value) && value > 0 ? String(value) : null
  const id = typeof value === 'string' ? value.trim() : ''
  return id && id.length <= LONGEST_ID ? id : null
}

/** Without exponent, plus sign and separators. */
const NUMBER = /^-?(\d+\.?\d*|\.\d+)$/

export function parseRoadsideNumber(value: unknown, min: number, max: number): number | null {
  const number = typeof value === 'string' && NUMBER.test(value.trim()) ? Number(value) : value
  return typeof number === 'number' && number >= min && number <= max ? number : null
}

export function readMinutes(value: unknown): number | null {
  const minutes = parseRoadsideNumber(value, 0, 180)
  return minutes === null ? null : Math.round(minutes)
}
export const readKilometres = (value: unknown) => parseRoadsideNumber(value, 0, 20_000)
export const readAccuracy = (value: unknown) => parseRoadsideNumber(value, 0, 100_000)

/** Only with a time zone: without one it would mean another moment on each device. */
const TIMESTAMP = /^\d{4}-\d{2}-\d{2}T.*(Z|[+-]\d{2}:\d{2})$/

/** In milliseconds. */
export function parseRoadsideTimestamp(value: unknown): number | null {
  const text = typeof value === 'string' ? value.trim() : ''
  const time = value instanceof Date ? value.getTime() : TIMESTAMP.test(text) ? Date.parse(text) : value
  return Number.isSafeInteger(time) && Number(time) > 0 ? Number(time) : null
}

const has = (record: AnyRecord, key: string) => record[key] !== undefined

/** The first of these fields that is there decides, even if its value can't be read. */
export const firstPresentField = (record: AnyRecord, keys: readonly string[]): unknown =>
  record[keys.find(key => has(record, key)) ?? '']

export function readRoadsideCoordinates(
  record: AnyRecord,
  pairs: readonly (readonly [latitude: string, longitude: string])[],
) {
  const [latitudeKey, longitudeKey] = pairs.find(pair => pair.some(key => has(record, key))) ?? ['', '']
  const latitude = parseRoadsideNumber(record[latitudeKey], -90, 90)
  const longitude = parseRoadsideNumber(record[longitudeKey], -180, 180)
  return latitude === null || longitude === null ? null : { latitude, longitude }
}

/** How the service has made sure of a position. */
export const ROADSIDE_LOCATION_ASSURANCES = [
  'server_accepted',
  'legacy_browser',
  'browser',
  'strict_unanchored_gnss',
  'independent_anchor',
  'cross_validated_gnss',
  'derived_trusted_anchor',
] as const
export type LocationAssurance = (typeof ROADSIDE_LOCATION_ASSURANCES)[number]

export function normalizeLocationAssurance(value: unknown): LocationAssurance | null {
  const text = typeof value === 'string' ? value.trim().toLowerCase() : ''
  return ROADSIDE_LOCATION_ASSURANCES.find(assurance => assurance === text) ?? null
}

/** The id of somebody who may be named by it or come as a record. */
export const personIdOf = (id: unknown, person: unknown) =>
  normalizeRoadsideId(id) ?? normalizeRoadsideId(isRecord(person) ? person.id : null)
