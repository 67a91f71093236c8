import * as v from 'valibot'
import { DRIVE_KEYS } from '@/server/locationPrivacy'
import type { NavigationRoute } from '../route'
import { isFerryFree } from '../routing/buildRoutes'
import { noKnownHazards } from '../routing/readRoutes'
import { NavigationSession, type NavigationSessionSnapshot } from './navigationSessionSnapshot'
import { createStoredRecord } from './storedRecords'

const VALID_MS = 4 * 3_600_000

const amount = v.pipe(v.number(), v.minValue(0))
const { lat, lon } = NavigationSession.entries.destination.entries
const point = v.strictTuple([lat, lon])

const step = v.object({
  index: v.number(),
  distance: amount,
  duration: amount,
  accumulatedDistance: amount,
  icon: v.string(),
  maneuver: v.string(),
  exit: v.optional(v.number()),
  name: v.string(),
  mode: v.optional(v.string()),
  location: v.nullable(point),
  lanes: v.optional(v.array(v.object({ valid: v.boolean(), arrows: v.array(v.string()) }))),
})

const route = v.pipe(
  v.object({
    distance: v.pipe(v.number(), v.gtValue(0)),
    duration: amount,
    geometry: v.pipe(v.array(point), v.check(isLine)),
    steps: v.pipe(v.array(step), v.minLength(1)),
    avoidFerries: v.optional(v.boolean()),
    id: v.number(),
    trafficDelay: v.optional(amount),
    trafficDuration: v.optional(amount),
    avoidPenalty: v.optional(amount),
    trafficPenalty: v.optional(amount),
    durationWithEvents: v.optional(amount),
    trafficDelayPercent: v.optional(amount),
  }),
  v.check(route => addsUp(route)),
  v.check(route => !route.avoidFerries || isFerryFree(route)),
)

const record = createStoredRecord(
  DRIVE_KEYS.route,
  v.strictObject({
    version: v.literal(3),
    ownerId: NavigationSession.entries.ownerId,
    sessionId: NavigationSession.entries.sessionId,
    builtAt: v.pipe(
      v.number(),
      v.check(time => time >= Date.now() - VALID_MS),
    ),
    destination: NavigationSession.entries.destination,
    route,
  }),
)

/** Keeps the route of a navigation, to go on with where no new one can be had. Tells whether it is kept. */
export const writeNavigationRouteCache = (
  { ownerId, sessionId, destination }: NavigationSessionSnapshot,
  route: NavigationRoute,
) => record.write({ version: 3, ownerId, sessionId, builtAt: Date.now(), destination, route })

/** The route of this navigation, and of no other. */
export function readNavigationRouteCache(session: NavigationSessionSnapshot): NavigationRoute | null {
  const entry = record.read(
    ({ ownerId, sessionId, destination }) =>
      ownerId === session.ownerId &&
      sessionId === session.sessionId &&
      destination.lat === session.destination.lat &&
      destination.lon === session.destination.lon,
  )
  // What is reported along the way goes out of date, so it isn't kept.
  return entry && { ...noKnownHazards, ...entry.route }
}

export const clearNavigationRouteCache = record.clear

/** Not all in one place. */
function isLine(points: [number, number][]) {
  const [start] = points
  return points.some(([lat, lon]) => lat !== start![0] || lon !== start![1])
}

/** The steps follow one another, and are together as long as the route: guidance counts on both. */
function addsUp({ distance, steps }: Pick<NavigationRoute, 'distance' | 'steps'>) {
  const isNear = (one: number, other: number, least: number, part: number) =>
    Math.abs(one - other) <= Math.max(least, other * part)
  let driven = 0
  const isInOrder = steps.every(({ index, accumulatedDistance, distance }, position) => {
    const follows = index === position && isNear(accumulatedDistance, driven, 1, 0.001)
    driven = accumulatedDistance + distance
    return follows
  })
  return isInOrder && isNear(driven, distance, 50, 0.05)
}
