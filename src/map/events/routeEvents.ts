import { limit } from '@/lib/limit'
import { asRecord } from '@/lib/unknown'

const LONGEST_ID = 64
const HOUR = 3_600_000
const DAY = 24 * HOUR

/** The whole number next below, within its limits; what is no number is the most that there may be. */
const within = (value: unknown, least: number, most: number, usual = most) =>
  Number.isNaN(Number(value)) ? usual : limit(Math.floor(Number(value)), least, most)

function readIds(candidates: unknown[]) {
  const ids = candidates.filter(id => typeof id === 'string').map(id => id.trim())
  return [...new Set(ids.filter(id => id && id.length <= LONGEST_ID))]
}

interface Expiring {
  id?: unknown
  expires_at?: unknown
  expiresAt?: unknown
}

/** Which events are over, and in how many milliseconds the next one will be; null when none will. */
export function sweepExpiredRouteEvents(
  events: readonly Expiring[],
  { nowMs = Date.now(), maxEvents = 2000, maxDelayMs = HOUR } = {},
) {
  const now = Number.isFinite(nowMs) ? nowMs : Date.now()
  const ends = events.slice(0, within(maxEvents, 1, 2000)).map(event => ({
    id: event.id,
    at: Date.parse(String(event.expires_at || event.expiresAt)),
  }))
  const next = Math.min(...ends.filter(({ at }) => at > now).map(({ at }) => at - now))
  return {
    expiredIds: readIds(ends.filter(({ at }) => at <= now).map(({ id }) => id)),
    nextExpiryDelayMs: next === Infinity ? null : Math.min(next, within(maxDelayMs, 1000, DAY, HOUR)),
  }
}

/** Which events a live message says are gone. */
export function readMapEventIds(message: unknown, { maxIds = 1000 } = {}) {
  const { ids, id } = asRecord(message)
  return readIds([...(Array.isArray(ids) ? ids : []), id]).slice(0, within(maxIds, 1, 1000))
}
