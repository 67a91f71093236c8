import * as v from 'valibot'
import { defineContract, object } from '@/lib/defineContract'
import { limit } from '@/lib/limit'
import { readableLine } from '../geometry'
import type { LatLonPair, NavigationRoute, RouteStep } from '../route'
import { readManeuver } from '../voice/maneuvers'
import { Lanes } from './lanes'

const amount = v.pipe(v.number(), v.minValue(0))
const point = v.pipe(
  v.tuple([v.number(), v.number()]),
  v.transform(([lon, lat]): LatLonPair => [lat, lon]),
)

/** What few maneuvers have. */
const ifThere = <Schema extends v.GenericSchema>(schema: Schema) => v.fallback(v.optional(schema), undefined)

const Step = object({
  distance: amount,
  duration: amount,
  name: v.fallback(v.string(), ''),
  mode: ifThere(v.string()),
  maneuver: object({
    type: v.string(),
    modifier: ifThere(v.string()),
    exit: ifThere(v.number()),
    location: v.fallback(v.nullable(point), null),
  }),
  /** The first is that of the maneuver. */
  intersections: v.fallback(v.looseTuple([v.object({ lanes: ifThere(Lanes) })]), [{}]),
})

/** What our own service adds: trouble that drivers have reported along the way. */
const Hazards = v.object({
  communityHazardStatus: v.fallback(v.string(), 'unknown'),
  communityHazardCoverage: v.fallback(v.string(), 'unavailable'),
  communityHazardPenaltySeconds: v.fallback(
    v.pipe(
      v.number(),
      v.transform(seconds => limit(seconds, 0, 86_400)),
    ),
    0,
  ),
  communityHazardCount: v.fallback(amount, 0),
  communityHazards: v.fallback(v.array(v.unknown()), []),
})
export const noKnownHazards = v.parse(Hazards, {})

const Routes = defineContract(
  'NAV_ROUTE_INVALID',
  object({
    routes: v.array(
      object({
        distance: amount,
        duration: amount,
        geometry: object({ coordinates: v.pipe(v.array(point), v.minLength(2)) }),
        legs: v.array(object({ steps: v.array(Step) })),
        kivrel: v.fallback(Hazards, noKnownHazards),
      }),
    ),
  }),
)

/** The routes of a planner's answer, with their maneuvers. */
export const readRoutes = (reply: unknown): NavigationRoute[] =>
  Routes.read(reply).routes.map(({ distance, duration, geometry, legs, kivrel }, id) => ({
    id,
    distance,
    duration,
    geometry: readableLine(geometry.coordinates),
    steps: readSteps(legs.flatMap(leg => leg.steps)),
    ...kivrel,
  }))

function readSteps(steps: v.InferOutput<typeof Step>[]): RouteStep[] {
  let accumulatedDistance = 0
  return steps.map(({ maneuver, intersections: [{ lanes }], ...step }, index) => {
    const start = accumulatedDistance
    accumulatedDistance += step.distance
    return {
      ...step,
      ...readManeuver(maneuver.type, maneuver.modifier),
      exit: maneuver.exit,
      index,
      accumulatedDistance: start,
      location: maneuver.location,
      lanes,
    }
  })
}
