import { shallowRef } from 'vue'
import { limit } from '@/lib/limit'
import type { LatLon } from '@/lib/parseLatLon'
import { metersFromLine } from '../geometry'
import type { LatLonPair, NavigationRoute } from '../route'

/* When routes are compared, reported trouble and rush hours count as additional seconds. */

/** What drivers have reported on the road. */
export interface RoadEvent {
  id?: string
  place: LatLon
  event_type: string
  confirmations_count?: number | null
  created_at?: string | null
  expires_at?: string | null
}

const HOUR = 3_600_000
const RADIUS_METERS = 180
/** People point at a road no better than this. */
export const ON_ROAD_METERS = 50
const BASE_SECONDS = 180
const MOST_SECONDS = 900
const HALF_LIFE_HOURS = 6

const WEIGHTS = new Map([
  ['accident', 2.5],
  ['traffic_jam', 2],
  ['police', 1.1],
  ['road_work', 1.8],
  ['bad_road', 1.6],
  ['camera', 0.6],
  ['ice', 2.6],
  ['flood', 3],
])
const WORSE_AT_NIGHT = ['ice', 'flood', 'bad_road', 'accident']

const reported = shallowRef<readonly RoadEvent[]>([])

/** Takes in all that is known now. */
export function setAvoidEvents(events: readonly RoadEvent[]) {
  reported.value = events
}

/** Only what others have confirmed changes a route. */
export const isConfirmed = ({ confirmations_count }: RoadEvent) => (confirmations_count ?? 0) > 0

/** Where people say that the road itself is closed. */
export const closuresOn = (line: readonly LatLonPair[]): RoadEvent[] =>
  reported.value.filter(
    ({ event_type, place }) =>
      event_type === 'road_closed' && metersFromLine(place, line, ON_ROAD_METERS) <= ON_ROAD_METERS,
  )

/** The seconds for what is reported along a route. */
export function computeHazardPenalty({ geometry }: Pick<NavigationRoute, 'geometry'>): number {
  const seconds = reported.value.filter(isConfirmed).map(event => {
    const closeness = 1 - metersFromLine(event.place, geometry, RADIUS_METERS) / RADIUS_METERS
    return closeness > 0 ? Math.min(MOST_SECONDS, closeness * gravity(event)) : 0
  })
  return Math.round(seconds.reduce((sum, one) => sum + one, 0))
}

/** The seconds for an event on the road itself. */
function gravity({ event_type, confirmations_count, created_at, expires_at }: RoadEvent) {
  const hour = new Date().getHours()
  const isNight = hour >= 22 || hour < 6
  const confirmations = 1 + Math.min(2.5, ((confirmations_count ?? 1) - 1) * 0.35)
  const atNight = isNight && WORSE_AT_NIGHT.includes(event_type) ? 1.35 : 1
  const freshness = howFresh(Date.parse(created_at ?? ''), Date.parse(expires_at ?? ''))
  return BASE_SECONDS * confirmations * (WEIGHTS.get(event_type) ?? 1) * atNight * freshness
}

/** 1 for what has just been reported, less with time, 0 for what is over. Unknown times are NaN. */
function howFresh(created: number, expiry: number) {
  const now = Date.now()
  if (expiry <= now) return 0
  if (!created) return 1
  const left =
    expiry > created
      ? (expiry - now) / (expiry - created)
      : 0.5 ** (Math.max(0, now - created) / HOUR / HALF_LIFE_HOURS)
  return limit(left, 0.3, 1)
}

const RUSH_HOURS = {
  weekday: [
    [7, 10],
    [17, 20],
  ],
  weekend: [[12, 14]],
} as const

/** The seconds for a jam that may still grow. */
export function computeTrafficPenalty({ trafficDelay = 0 }: Pick<NavigationRoute, 'trafficDelay'>): number {
  const now = new Date()
  const hours = RUSH_HOURS[now.getDay() % 6 ? 'weekday' : 'weekend']
  const isRush = hours.some(([from, to]) => now.getHours() >= from && now.getHours() < to)
  return Math.min(MOST_SECONDS, Math.round(trafficDelay * 0.35 * (isRush ? 1.35 : 1)))
}
