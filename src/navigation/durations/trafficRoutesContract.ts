import * as v from 'valibot'
import { defineContract, object } from '@/lib/defineContract'
import type { LatLonPair } from '../route'
import { decodeFlexiblePolyline } from './decodeFlexiblePolyline'

/** One of the ways between two places, and how long it takes in today's traffic. Seconds and metres. */
export interface TrafficRoute {
  distance: number
  duration: number
  trafficDelay: number
  trafficDelayPercent: number
  geometry: LatLonPair[]
}

const amount = v.pipe(v.number(), v.finite(), v.minValue(0))
const line = v.pipe(
  v.string(),
  v.maxLength(250_000),
  v.transform(decodeFlexiblePolyline),
  v.custom<LatLonPair[]>(points => points !== null),
)
const section = object({
  summary: object({ length: amount, duration: amount, baseDuration: v.optional(amount) }),
  polyline: line,
})

const isSame = (one: LatLonPair, other?: LatLonPair) => one[0] === other?.[0] && one[1] === other[1]

function joinSections(sections: v.InferOutput<typeof section>[]): TrafficRoute {
  const sum = (read: (summary: (typeof sections)[number]['summary']) => number) =>
    sections.reduce((total, { summary }) => total + read(summary), 0)
  const duration = sum(summary => summary.duration)
  const usual = sum(summary => summary.baseDuration ?? summary.duration)
  const trafficDelay = Math.max(0, duration - usual)
  return {
    distance: sum(summary => summary.length),
    duration,
    trafficDelay,
    trafficDelayPercent: usual ? Math.round((trafficDelay / usual) * 100) : 0,
    geometry: sections.flatMap(({ polyline }, index) =>
      isSame(polyline[0]!, sections[index - 1]?.polyline.at(-1)) ? polyline.slice(1) : polyline,
    ),
  }
}

const route = v.pipe(
  object({ sections: v.pipe(v.array(section), v.minLength(1), v.maxLength(64)) }),
  v.transform(({ sections }) => joinSections(sections)),
  v.check(({ geometry }) => geometry.length <= 20_000),
)

export const TrafficRoutesContract = defineContract(
  'TRAFFIC_ROUTE_INVALID',
  object({ routes: v.optional(v.pipe(v.array(route), v.maxLength(8)), []) }),
)
