import { distanceMeters } from '@/lib/distanceMeters'
import { limit } from '@/lib/limit'
import type { LatLon } from '@/lib/parseLatLon'
import { asRecord } from '@/lib/unknown'
import { isForged } from '@/location/isForged'
import { readPlace } from '@/location/locationFix'
import { acceptMonotonicTimestamp, readLocationTimestamp } from '@/location/locationOrdering'

type Told = Record<string, unknown>

/** Somebody who has offered to help and can be seen on the map. */
export interface Helper {
  id: string
  place: LatLon
  /** When they were there, where that is known. */
  at: number | null
  /** When they have last told it themselves, live. */
  heardAt: number
  /** All that the service tells of them; nothing in it is certain. */
  told: Told
}

const TIMES = ['last_location_updated', 'timestamp', 'locationUpdatedAt']
const VAGUE_METERS = 500
/** For so long the list has nothing newer to tell than the helper themselves. */
const HEARD_MS = 5_000

export const isOnline = ({ told }: Helper) => told.is_online !== false

const isOlder = (time: number | null, helper: Helper, now: number) =>
  !acceptMonotonicTimestamp({
    candidateTimestamp: time,
    lastAcceptedTimestamp: helper.at,
    nowMs: now,
    allowLocalClockRollback: true,
  }).accepted

/** Less than a metre is no move, only the unrest of every position. */
export const hasMoved = (from: LatLon, to: LatLon) => distanceMeters(from, to) > 1

/** The place of now stays the same object until it is really another: only then a marker moves. */
const stepTo = (place: LatLon, helper: Helper) => (hasMoved(helper.place, place) ? place : helper.place)

/** A helper as the list has them; null for one without an id or a place. */
export function readHelper(entry: unknown): Helper | null {
  const told = asRecord(entry)
  const place = readPlace(told.last_location_lat, told.last_location_lon)
  if (!told.id || !place) return null
  return { id: String(told.id), place, at: readLocationTimestamp(told, TIMES), heardAt: 0, told }
}

/** Somebody who is known already, after the list has told of them again. */
export function renewHelper(helper: Helper, listed: Helper, now = Date.now()): Helper {
  if (Math.abs(now - helper.heardAt) < HEARD_MS || isOlder(listed.at, helper, now)) return helper
  const isSame = listed.at !== null && listed.at === helper.at
  return {
    ...listed,
    place: isSame ? helper.place : stepTo(listed.place, helper),
    at: listed.at ?? helper.at,
    heardAt: helper.heardAt,
  }
}

/** Where an event says that somebody is; null where that is forged, too vague or no place at all. */
export function readPosition(event: Told) {
  const place = readPlace(event.latitude, event.longitude)
  if (!place || isForged(event) || Number(event.accuracy) > VAGUE_METERS) return null
  return { place, at: readLocationTimestamp(event, TIMES), event }
}
type Position = NonNullable<ReturnType<typeof readPosition>>

/** A helper who has just told where they are; null where that is no news. */
export function moveHelper(helper: Helper, { place, at, event }: Position, now = Date.now()): Helper | null {
  if (isOlder(at, helper, now) || (at !== null && at === helper.at)) return null
  const latest = (name: string) => event[name] ?? helper.told[`last_location_${name}`] ?? null
  return {
    ...helper,
    place: stepTo(place, helper),
    at: at ?? helper.at,
    heardAt: now,
    told: {
      ...helper.told,
      is_online: true,
      last_location_lat: place.lat,
      last_location_lon: place.lon,
      last_location_accuracy: latest('accuracy'),
      last_location_speed: latest('speed'),
      last_location_heading: latest('heading'),
      last_location_altitude: latest('altitude'),
      last_location_source: latest('source') ?? 'websocket',
      last_location_updated: new Date(at ?? now).toISOString(),
    },
  }
}

const [SHORTEST_MS, LONGEST_MS, MOST_AGE_MS] = [200, 3_000, 15_000]
const [NEAR_METERS, FASTEST] = [100, 60]
const COMES_BACK_MS = 800

/**
 * How a marker gets from where a helper was to where they are: it drives there in about the time that they took. What
 * nobody can have driven is a jump.
 */
export function markerMotion(before: Helper, after: Helper, now = Date.now()) {
  if (!isOnline(before) && isOnline(after)) return { ms: COMES_BACK_MS }
  const taken = (after.at ?? NaN) - (before.at ?? NaN)
  const isDrive =
    isOnline(after) &&
    taken > 0 &&
    taken <= MOST_AGE_MS &&
    now - after.at! <= MOST_AGE_MS &&
    distanceMeters(before.place, after.place) <= Math.max(NEAR_METERS, (FASTEST * taken) / 1000)
  return isDrive ? { ms: limit(taken, SHORTEST_MS, LONGEST_MS), even: true } : { ms: 0 }
}
