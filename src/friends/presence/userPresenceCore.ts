import { durationInLargestUnit } from '@/lib/durationInLargestUnit'
import { asRecord, isRecord } from '@/lib/unknown'

/* Who is here, and who was when. Events may come late, twice or in the wrong order: the newer time always counts. */

/** By how much the clocks of the service and of a device may differ. */
const SKEW_MS = 5 * 60_000

const ZONED_TIME = /t.*(?:z|[+-]\d{2}:?\d{2})$/i

/** Milliseconds; undefined for what names no certain moment, or one that is still to come. */
function momentOf(time: unknown, now: number): number | undefined {
  const isWritten = typeof time === 'string' && ZONED_TIME.test(time.trim())
  if (!isWritten && typeof time !== 'number' && !(time instanceof Date)) return undefined
  const moment = new Date(typeof time === 'string' ? time.trim() : time).getTime()
  return moment <= now + SKEW_MS ? moment : undefined
}
const firstMoment = (times: unknown[], now: number) =>
  times.map(time => momentOf(time, now)).find(moment => moment !== undefined)
const iso = (moment: number) => new Date(moment).toISOString()

export interface PresenceSnapshot {
  userId: string
  isOnline: boolean
  lastSeen: string
  /** Only when the event says so. */
  isAvailableToHelp?: boolean
}

const flag = (...said: unknown[]) => said.find(value => typeof value === 'boolean')
const isSaid = (value: unknown) => value !== undefined && value !== null && value !== ''

/** What an event tells of somebody; null when it leaves open who is meant, or whether they are here. */
export function presenceSnapshotFromEvent(
  event: unknown,
  { fallbackOnline, nowMs = Date.now() }: { fallbackOnline?: boolean; nowMs?: number } = {},
): PresenceSnapshot | null {
  if (!isRecord(event)) return null
  const friend = asRecord(event.friend)
  const named = [event.partnerId, event.friendId, friend.id, event.userId, event.id]
  const ids = new Set(named.map(id => String(id ?? '').trim()).filter(Boolean))
  const byName = { friend_online: true, friend_offline: false }[String(event.type)]
  const isOnline = flag(event.is_online, friend.is_online, byName, fallbackOnline)
  if (ids.size !== 1 || isOnline === undefined) return null

  const times = [event.last_seen ?? friend.last_seen, event.last_login ?? friend.last_login]
  const seen = firstMoment(times, nowMs)
  if (seen === undefined && times.some(isSaid)) return null
  const isAvailableToHelp = flag(friend.is_available_to_help, event.is_available_to_help)
  return {
    userId: [...ids][0]!,
    isOnline,
    lastSeen: iso(seen ?? nowMs),
    ...(isAvailableToHelp !== undefined && { isAvailableToHelp }),
  }
}

interface Present {
  id: unknown
  is_online?: boolean | null
  last_seen?: string | null
  last_login?: string | null
  is_available_to_help?: boolean | null
}

/** The person with what is newly known; the very same record when it is about somebody else, or older. */
export function mergePresenceIntoUser<User extends Present>(
  user: User,
  snapshot: PresenceSnapshot | null,
  nowMs = Date.now(),
): User {
  if (!snapshot || String(user.id) !== snapshot.userId) return user
  const { lastSeen, lastLogin } = user as { lastSeen?: unknown; lastLogin?: unknown }
  const known = firstMoment([user.last_seen, lastSeen, user.last_login, lastLogin], nowMs)
  const seen = momentOf(snapshot.lastSeen, nowMs)
  if (seen === undefined || seen < (known ?? 0)) return user
  const { isOnline, isAvailableToHelp } = snapshot
  return {
    ...user,
    is_online: isOnline,
    last_seen: snapshot.lastSeen,
    ...(isAvailableToHelp !== undefined && { is_available_to_help: isAvailableToHelp }),
  }
}

type LastSeen =
  { kind: 'justNow' | 'longAgo' } | { kind: 'relative'; value: number; unit: 'minute' | 'hour' | 'day' }

/** How long ago that was, as people would say it. */
export function lastSeenBucket(time: unknown, nowMs = Date.now()): LastSeen {
  const seen = momentOf(time, nowMs)
  const { unit, count } = durationInLargestUnit(seen === undefined ? Infinity : nowMs - seen)
  if (unit === 'day' && count >= 7) return { kind: 'longAgo' }
  return count ? { kind: 'relative', value: -count, unit } : { kind: 'justNow' }
}

/** When the other person has last looked into a chat: the newer of what is known and what is told. */
export function mergePartnerVisit(
  current: string | null,
  told: unknown,
  { chatId, partnerId, nowMs = Date.now() }: { chatId: string; partnerId: string; nowMs?: number },
): string | null {
  const visit = asRecord(told)
  if (String(visit.chatId) !== chatId || String(visit.partnerId) !== partnerId) return current
  const visited = momentOf(visit.lastVisitedAt, nowMs)
  return visited === undefined || visited < (momentOf(current, nowMs) ?? 0) ? current : iso(visited)
}
