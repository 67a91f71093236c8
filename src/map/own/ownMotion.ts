import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { distanceMeters } from '@/lib/distanceMeters'
import { limit } from '@/lib/limit'
import type { LatLon } from '@/lib/parseLatLon'
import type { LocationFix } from '@/location/locationFix'
import { hasSpoofRadioProvenance } from '@/location/locationUsagePolicy'
import { normalizeHeading, turnBetween } from '@/navigation/geometry'

/** A way on the map, which lasts about until the next position comes. */
export interface Stretch {
  to: LatLon
  ms: number
  /** Whoever drives does so evenly. */
  even: boolean
  /** The time of the measured position behind it. */
  since: number
}

/** Whoever stands still seems to move as much. */
const TREMBLE_METERS = 3

/** How long a stretch lasts that begins `sinceMs` after the last one. */
export const stretchMs = (sinceMs: number, isMoving: boolean) =>
  isMoving ? limit(0.9 * sinceMs, 120, 1800) : limit(0.65 * sinceMs, 260, 900)

/** The way on to where somebody is now; the same as before if that is no other place. */
export function nextStretch(before: Stretch | null, to: LatLon, isMoving: boolean): Stretch {
  if (before && !isMoving && distanceMeters(before.to, to) < TREMBLE_METERS) return before
  const now = Date.now()
  return { to, ms: stretchMs(now - (before?.since ?? 0), isMoving), even: isMoving, since: now }
}

/** A little of the way round to another direction, by the shorter side: a compass trembles. */
export const turnTowards = (from: number, to: number) =>
  normalizeHeading(from + 0.15 * turnBetween(from, to))!

/** Which way the device goes or looks, in degrees from north; null until something tells it. */
export function useHeading(position: Ref<LocationFix | null>) {
  const heading = ref<number | null>(null)
  let compass: number | null = null

  function turn(to: number) {
    heading.value = heading.value === null ? to : turnTowards(heading.value, to)
  }

  globalThis._onCompassUpdate = told => turn((compass = told))
  onScopeDispose(() => (globalThis._onCompassUpdate = null))

  watch(position, fix => {
    if (!fix || hasSpoofRadioProvenance(fix)) return
    const to = fix.heading ?? compass
    // The course of whoever stands still is a guess.
    if (typeof to === 'number' && (fix.isMoving || heading.value === null)) turn(to)
  })
  return heading
}
