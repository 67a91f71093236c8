import { distanceMeters } from '@/lib/distanceMeters'
import { listen } from '@/lib/listen'
import type { LatLon } from '@/lib/parseLatLon'
import { localStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { LOCATION_PRIVACY_CLEAR_EVENT, LOCATION_PRIVACY_KEYS } from '@/server/locationPrivacy'

/** Only a forged position is so far off. */
const FAR_METERS = 5000
/** In m/s: faster than any car. */
const FASTEST = 300 / 3.6
/** Whoever has come so far is on the road. Less is also told of a device at rest, above all where satellites are jammed. */
const DRIVEN_METERS = 500
/** After that such a place is believed all the same: the device may have slept on its way. */
const HOLDS_MS = 300_000
/** Rougher positions say nothing of a way. */
const EXACT_METERS = 100

interface Way {
  from: LatLon
  to: LatLon
  at: number
  isDrive: boolean
}

/** They outlast the page: whoever sees the map stand still loads it anew. */
const KEPT = LOCATION_PRIVACY_KEYS.lastWays
function readWays(): Way[] {
  const kept = parseJson(localStore.read(KEPT))
  return Array.isArray(kept) ? kept : []
}

/**
 * Where satellites are jammed, devices say for minutes, or by turns with the truth, that they stand at some airport.
 * Nobody can have got there who was on the road just now.
 */
export function createReachCheck() {
  /** Where the device says that it has been in the last minutes: on one way, unless it is jammed. */
  let ways = readWays()
  listen(window, LOCATION_PRIVACY_CLEAR_EVENT, () => void (ways = []))

  /** `at` is when it was measured: a phone that wakes tells first where it was. */
  return function isReachable(to: LatLon, accuracy: number, at: number): boolean {
    if (accuracy > EXACT_METERS) return true
    ways = ways.filter(way => Math.abs(at - way.at) < HOLDS_MS)
    const before = ways.find(way => distanceMeters(way.to, to) < FAR_METERS)
    const others = ways.filter(way => way !== before)
    const from = before?.from ?? to
    const isDrive = before?.isDrive || distanceMeters(from, to) > DRIVEN_METERS
    ways = [...others, { from, to, at, isDrive }]
    localStore.write(KEPT, JSON.stringify(ways))
    const isLeap = (way: Way) => distanceMeters(way.to, to) / (Math.abs(at - way.at) / 1000) > FASTEST
    return isDrive || !others.some(way => way.isDrive && isLeap(way))
  }
}
