import { distanceMeters } from '@/lib/distanceMeters'
import type { LatLon } from '@/lib/parseLatLon'

/** No position is so far wrong that isn't forged. */
const FAR_METERS = 5000
/** In m/s: faster than any car. */
const FASTEST = 300 / 3.6
/** Whoever has come so far is on the road. */
const DRIVEN_METERS = 200
/** Then it is believed all the same: the device may have slept on its way. */
const HOLDS_MS = 300_000
/** In metres: rougher positions say nothing of a way. */
const EXACT_METERS = 100

interface Way {
  from: LatLon
  to: LatLon
  at: number
  isDrive: boolean
}

/**
 * Where satellites are jammed, devices say for minutes, or by turns with the truth, that they stand at some airport.
 * Nobody can have got there who was on the road just now.
 */
export function createReachCheck() {
  /** Where the device says that it has been in the last minutes: on one way, unless it is jammed. */
  let ways: Way[] = []

  /** `at` is when it was measured: a phone that wakes tells first where it was. */
  return function isReachable(to: LatLon, accuracy: number, at: number): boolean {
    if (accuracy > EXACT_METERS) return true
    ways = ways.filter(way => Math.abs(at - way.at) < HOLDS_MS)
    const before = ways.find(way => distanceMeters(way.to, to) < FAR_METERS)
    const others = ways.filter(way => way !== before)
    const from = before?.from ?? to
    const isDrive = before?.isDrive || distanceMeters(from, to) > DRIVEN_METERS
    ways = [...others, { from, to, at, isDrive }]
    const isLeap = (way: Way) => distanceMeters(way.to, to) / (Math.abs(at - way.at) / 1000) > FASTEST
    return isDrive || !others.some(way => way.isDrive && isLeap(way))
  }
}
