/*
 * Answers two route endpoints from the same planner: one with steps, lanes and hazards, the other
 * with times in traffic. Both hand their ends to plan, which refuses impossible pairs and
 * otherwise returns ways as lists of stretches. The functions below turn such a list into the
 * figures and lines of each answer. The first endpoint also remembers its best-placed way in the
 * state.
 */
import * as v from 'valibot'
import { distanceMeters } from '../../src/lib/distanceMeters'
import type { LatLon } from '../../src/lib/parseLatLon'
import { latitude, longitude, queryNumber } from '../fields'
import { invalid } from '../refusal'
import { check } from '../routes'
import type { Service } from '../service'
import { lengthOf, lineOf, metersBeside, waysBetween, type Stretch, type Way } from '../town/ways'
import { flexiblePolyline } from './flexiblePolyline'
import type { MapEvent } from './mapEvent'

const Plan = v.object({
  waypoints: v.pipe(v.array(v.object({ lat: latitude, lon: longitude })), v.minLength(2), v.maxLength(10)),
  options: v.optional(
    v.object({ steps: v.optional(v.boolean()), alternatives: v.optional(v.boolean()) }),
    {},
  ),
})

/**
 * Reads '54.713,20.506' as latitude, then longitude; a third number is refused.
 */
const place = v.pipe(
  v.string(),
  v.transform(text => text.split(',').map(Number)),
  v.strictTuple([latitude, longitude]),
  v.transform(([lat, lon]) => ({ lat, lon })),
)
const TrafficQuestion = v.object({
  origin: place,
  destination: place,
  alternatives: v.optional(queryNumber, '0'),
})

/**
 * The shortest and longest distance between the ends, in metres and as the crow flies; both bounds
 * themselves are accepted.
 */
const nearest = 1
const farthest = 1_000_000
const northernmostStreet = 85
const rememberedWays = 50
const hazardMeters = 180
/**
 * One day in seconds. It is reached at 96 closures of 900 seconds each; more add nothing.
 */
const longestPenalty = 86_400

/** Plans ways along the streets of the made-up town, and tells how long they take in today's traffic. */
export function routing({ app, open, state }: Service) {
  open('POST', '/routing/routes', Plan, ({ input: { waypoints, options } }) => {
    const ways = plan(waypoints[0]!, waypoints.at(-1)!).slice(0, options.alternatives === false ? 1 : 3)
    // Only the first way of each answer is remembered, newest first, and the oldest drops out
    // after 50.
    state.plannedWays = [ways[0]!, ...state.plannedWays].slice(0, rememberedWays)
    // An event counts once at least one driver has confirmed it and until it expires.
    const hazards = [...state.mapEvents.values()].filter(
      event => event.confirmations_count > 0 && Date.parse(event.expires_at) > Date.now(),
    )
    return { code: 'Ok', routes: ways.map(way => route(way, hazards, options.steps !== false)) }
  })

  app.get('/traffic/v8/routes', async ({ query }) => {
    const { origin, destination, alternatives } = check(TrafficQuestion, query)
    // The number asked for comes on top of the main way, so 2 gives up to three and the default 0
    // gives one.
    const ways = plan(origin, destination).slice(0, alternatives + 1)
    return { routes: ways.map(way => ({ sections: [trafficOn(way)] })) }
  })
}

function plan(start: LatLon, destination: LatLon): Way[] {
  // This comes before the distance check: latitude 89 is also too far from the town, yet is to be
  // answered with NoSegment, not NoRoute. Math.abs applies the limit to the south as well.
  if ([start, destination].some(({ lat }) => Math.abs(lat) > northernmostStreet)) {
    throw invalid('Рядом нет дорог', 'NoSegment')
  }
  const meters = distanceMeters(start, destination)
  if (meters < nearest || meters > farthest) throw invalid('Маршрут не найден', 'NoRoute')
  return waysBetween(start, destination)
}

const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0)
const round = (number: number) => Math.round(number * 10) / 10
/**
 * GeoJSON puts longitude first, the reverse of the order in LatLon.
 */
const onLine = ({ lat, lon }: LatLon) => [lon, lat]
const lineString = (points: LatLon[]) => ({ type: 'LineString', coordinates: points.map(onLine) })

/** As planners of the road send it: every figure is rounded by itself. */
function route(way: Way, hazards: MapEvent[], hasSteps: boolean) {
  const distance = round(lengthOf(way))
  const duration = round(sum(way.map(stretch => stretch.duration)))
  return {
    distance,
    duration,
    geometry: lineString(lineOf(way)),
    legs: [{ distance, duration, steps: hasSteps ? stepsOf(way) : [] }],
    kivrel: hazardsOn(way, hazards),
  }
}

function stepsOf(way: Way) {
  const { to, street } = way.at(-1)!
  // A stretch of no length at the destination carries the arrival, so a way of five stretches has
  // six steps. Past either end of the way the index finds undefined, which maneuver reads as
  // departure or arrival.
  const arrival: Stretch = { from: to, to, street, distance: 0, duration: 0 }
  return [...way, arrival].map((stretch, index) => ({
    distance: round(stretch.distance),
    duration: round(stretch.duration),
    name: stretch.street?.name ?? '',
    mode: 'driving',
    geometry: lineString([stretch.from, stretch.to]),
    maneuver: { ...maneuver(way[index - 1], way[index]), location: onLine(stretch.from) },
    intersections: [{ location: onLine(stretch.from), lanes: lanesBefore(way[index - 1], way[index]) }],
  }))
}

/** From left to right, with where each leads. */
const lanesOf = {
  avenue: [['left'], ['straight'], ['straight'], ['right']],
  street: [
    ['left', 'straight'],
    ['straight', 'right'],
  ],
}

/** The lanes of a street where a way leaves it. */
function lanesBefore(before: Stretch | undefined, after: Stretch | undefined) {
  // The lanes belong to the street being left, so departure, arrival and a turn out of a nameless
  // stretch have none.
  if (!before?.street || !after) return undefined
  const { modifier = '' } = maneuver(before, after)
  return lanesOf[before.street.isAvenue ? 'avenue' : 'street'].map(indications => ({
    indications,
    valid: indications.includes(modifier),
  }))
}

/**
 * The index is the number of quarter turns clockwise.
 */
const turns = ['straight', 'right', 'uturn', 'left']

function maneuver(before: Stretch | undefined, after: Stretch | undefined) {
  if (!before) return { type: 'depart' }
  if (!after) return { type: 'arrive' }
  // From east (1) to north (0) gives -1, and at(-1) picks 'left' from the end of the list. From
  // west (3) to north gives -3, which is 'right'. Plain brackets would find nothing for negative
  // numbers.
  return { type: 'turn', modifier: turns.at((quarter(after) - quarter(before)) % 4) }
}

/** The direction of a stretch in quarters of a circle from north. */
function quarter({ from, to }: Stretch) {
  // The larger difference in degrees decides; equal ones count as east or west.
  if (Math.abs(to.lat - from.lat) > Math.abs(to.lon - from.lon)) return to.lat > from.lat ? 0 : 2
  return to.lon > from.lon ? 1 : 3
}

function hazardsOn(way: Way, events: MapEvent[]) {
  const hazards = events.filter(
    ({ latitude: lat, longitude: lon }) => metersBeside(way, { lat, lon }) <= hazardMeters,
  )
  const isClosed = ({ event_type }: MapEvent) => event_type === 'road_closed'
  const penalty = sum(hazards.map(event => (isClosed(event) ? 900 : 120)))
  // One closure outweighs any number of other events in the status, while the penalty adds them
  // all up: a closure and two others make 900 + 120 + 120 = 1140 seconds.
  return {
    communityHazardStatus: hazards.some(isClosed)
      ? 'reported_blockage'
      : hazards.length
        ? 'advisory'
        : 'clear',
    communityHazardCoverage: 'full',
    communityHazardPenaltySeconds: Math.min(penalty, longestPenalty),
    communityHazardCount: hazards.length,
    communityHazards: hazards.map(({ id, event_type, latitude, longitude }) => ({
      id,
      event_type,
      latitude,
      longitude,
    })),
  }
}

/** Avenues from west to east are full. */
const isJammed = ({ street }: Stretch) => street?.isAvenue && street.direction === 'westEast'

function trafficOn(way: Way) {
  const summary = {
    length: Math.round(lengthOf(way)),
    duration: Math.round(sum(way.map(stretch => stretch.duration * (isJammed(stretch) ? 2 : 1)))),
    baseDuration: Math.round(sum(way.map(({ duration }) => duration))),
  }
  return { summary, polyline: flexiblePolyline(lineOf(way)) }
}
