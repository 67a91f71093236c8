import * as v from 'valibot'
import { defineContract, lenient, object, time, trimmedText } from '@/lib/defineContract'
import { name } from '../../frame/listReplies'
import { latitude, longitude, numberBetween, safeCount, text } from './radioAnchors'

/* Where people are who are online, as operators see them. */

/** From so many on nobody relies on somebody's positions. */
const SUSPECT_POINTS = 30

export interface OnlineUserPosition {
  id: string
  name: string
  lat: number
  lon: number
  /** In metres. */
  accuracy?: number | null
  source: string
  /** In metres per second. */
  speed?: number | null
  heading?: number | null
  isHelper: boolean
  isSuspect: boolean
  /** "reported": what their phone says, and the service doesn't believe. */
  positionKind: 'trusted' | 'reported'
  warningPoints: number
}

/** Such as "+7•••••••0042". */
const maskPhoneNumber = (phone: string) =>
  /^\+\d{8,15}$/.test(phone) ? `${phone.slice(0, 2)}•••••••${phone.slice(-4)}` : ''

const id = text(1, 128)
const source = v.pipe(
  name,
  v.transform(source => source ?? 'unknown'),
)
/** One odd figure hides nobody. */
const speed = lenient(numberBetween(0, 1000))
const heading = lenient(numberBetween(0, 360))
const place = (lat?: number | null, lon?: number | null) => (lat == null || lon == null ? null : { lat, lon })

const OnlineUser = v.pipe(
  object({
    id,
    full_name: name,
    phone: trimmedText,
    is_available_to_help: v.optional(v.unknown()),
    last_location_lat: lenient(latitude),
    last_location_lon: lenient(longitude),
    reported_location_lat: lenient(latitude),
    reported_location_lon: lenient(longitude),
    last_location_accuracy: lenient(numberBetween(0, 100_000)),
    last_location_source: source,
    last_location_speed: speed,
    last_location_heading: heading,
    location_trusted: v.boolean(),
    location_is_spoofed: v.boolean(),
    location_warning_points: v.nullish(v.pipe(numberBetween(0, 100_000), v.integer()), 0),
  }),
  v.transform(user => {
    const trusted = place(user.last_location_lat, user.last_location_lon)
    const reported = place(user.reported_location_lat, user.reported_location_lon)
    return { user, where: user.location_trusted ? trusted : (reported ?? trusted) }
  }),
  v.check(({ where }) => where !== null),
  v.transform(({ user, where }): OnlineUserPosition => {
    const { id, location_trusted: isTrusted, location_warning_points: warningPoints } = user
    return {
      id,
      name: user.full_name || maskPhoneNumber(user.phone ?? '') || id.slice(0, 12),
      ...where!,
      accuracy: user.last_location_accuracy,
      source: user.last_location_source,
      speed: user.last_location_speed,
      heading: user.last_location_heading,
      isHelper: user.is_available_to_help === true,
      isSuspect: user.location_is_spoofed || !isTrusted || warningPoints >= SUSPECT_POINTS,
      positionKind: isTrusted ? 'trusted' : 'reported',
      warningPoints,
    }
  }),
)

const MOST = 500
const Snapshot = defineContract(
  'ONLINE_USERS_INVALID',
  v.pipe(
    object({
      count: v.pipe(numberBetween(0, MOST), v.integer()),
      total: v.optional(safeCount),
      limit: v.optional(v.pipe(numberBetween(1, MOST), v.integer()), MOST),
      truncated: v.optional(v.boolean()),
      users: v.array(OnlineUser),
    }),
    v.transform(({ total, truncated, ...rest }) => {
      const all = total ?? rest.count
      return { ...rest, total: all, truncated: truncated ?? all > rest.count }
    }),
    v.check(
      ({ count, total, limit, truncated, users }) =>
        users.length === count && count <= Math.min(total, limit) && truncated === total > count,
    ),
  ),
)
/** The newest positions; there may be more people than one reply holds. */
export const parseOnlineUsersSnapshot = Snapshot.read
export type OnlineUsersSnapshot = ReturnType<typeof parseOnlineUsersSnapshot>

const LivePosition = defineContract(
  'LIVE_POSITION_INVALID',
  object({
    helperId: id,
    latitude,
    longitude,
    timestamp: v.union([time, v.pipe(v.number(), v.minValue(0), v.maxValue(8.64e15))]),
    isSpoofed: v.literal(false),
    accuracy: lenient(numberBetween(0, 5000)),
    source,
    speed,
    heading,
  }),
)
/** Where a helper is by now, with what is known of them already. A position that nobody vouches for is refused. */
export function parseLivePosition(
  sent: unknown,
  known: (id: string) => OnlineUserPosition | undefined,
): OnlineUserPosition & { timestamp: number } {
  const { helperId: id, latitude: lat, longitude: lon, timestamp, ...now } = LivePosition.read(sent)
  const before = known(id)
  return {
    id,
    name: before?.name || id.slice(0, 12),
    lat,
    lon,
    accuracy: now.accuracy,
    source: now.source,
    speed: now.speed,
    heading: now.heading,
    isHelper: true,
    isSuspect: false,
    positionKind: 'trusted',
    warningPoints: before?.warningPoints ?? 0,
    timestamp: new Date(timestamp).getTime(),
  }
}
