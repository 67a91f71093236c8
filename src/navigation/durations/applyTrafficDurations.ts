import { distanceMeters } from '@/lib/distanceMeters'
import type { LatLon } from '@/lib/parseLatLon'
import { samplesAlong, toLatLon } from '../geometry'
import type { LatLonPair, NavigationRoute } from '../route'
import type { TrafficRoute } from './trafficRoutesContract'

interface Way {
  geometry: readonly LatLonPair[]
}

const SAMPLES = 48

/** Places along a way, so that it can be laid beside another. */
const sample = ({ geometry }: Way) => samplesAlong(geometry, SAMPLES).map(toLatLon)

/** How far apart two ways run, in metres, and whether that is little enough to be the same roads. */
function compare(one: LatLon[], other: LatLon[]) {
  const gaps = one.map((place, index) => distanceMeters(place, other[index]!))
  const mean = gaps.reduce((sum, gap) => sum + gap, 0) / SAMPLES
  const most = Math.max(...gaps)
  const ends = Math.max(gaps[0]!, gaps.at(-1)!)
  return { areSame: ends <= 200 && mean <= 75 && most <= 220, apart: mean + 0.35 * most + 0.15 * ends }
}

/** The index of the smallest number, if it is clearly the smallest. */
function clearlyLeast(numbers: number[]) {
  const [least = NaN, next = Infinity] = [...numbers].sort((a, b) => a - b)
  return next - least >= 25 && least <= 0.65 * next ? numbers.indexOf(least) : -1
}

/** Which of some ways run along the same roads. Where two are alike, neither is taken for the other. */
export function pairTrafficRoutes(bases: readonly Way[], traffics: readonly Way[]) {
  const others = traffics.map(sample)
  const table = bases.map(sample).map(base => others.map(other => compare(base, other)))
  return table.flatMap((row, baseIndex) => {
    const trafficIndex = clearlyLeast(row.map(({ apart }) => apart))
    const isMutual = clearlyLeast(table.map(other => other[trafficIndex]?.apart ?? NaN)) === baseIndex
    return isMutual && row[trafficIndex]?.areSame ? [{ baseIndex, trafficIndex }] : []
  })
}

/** Gives the routes that traffic is known for the time that they take in it. */
export function applyTrafficDurations(routes: NavigationRoute[], traffics: TrafficRoute[]) {
  for (const { baseIndex, trafficIndex } of pairTrafficRoutes(routes, traffics)) {
    const { duration, trafficDelay, trafficDelayPercent } = traffics[trafficIndex]!
    if (!duration) continue
    Object.assign(routes[baseIndex]!, {
      duration,
      trafficDuration: duration,
      trafficDelay,
      trafficDelayPercent,
    })
  }
}
