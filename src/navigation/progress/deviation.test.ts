import { beforeEach, expect, it, vi } from 'vitest'
import { toLatLon } from '../geometry'
import type { NavigationPosition } from '../navigationPosition'
import { at, testRoute } from '../testRoute'
import { createDeviationCheck, type FollowedRoute } from './deviation'
import { matchRoutePosition } from './matchRoutePosition'

const route = testRoute([at(0, 0), at(0, 1000)])

/** Somebody who drives beside the route, a position each second. */
function driver(followed: FollowedRoute = { route, builtFrom: toLatLon(at(0, 0)) }) {
  const check = createDeviationCheck(() => followed)
  return (aside: number, along: number, changes: Partial<NavigationPosition> = {}) => {
    vi.advanceTimersByTime(1000)
    const place = toLatLon(at(aside, along))
    const motion = { accuracyMeters: 10, speedMps: changes.speed ?? 10 }
    const match = matchRoutePosition({ ...place, ...motion, geometry: followed.route.geometry })
    if (match.matched) followed.hasLeft = false
    return check({
      ...place,
      accuracy: 10,
      speed: 10,
      confidence: 90,
      source: 'web_watch',
      timestamp: Date.now(),
      routeMatchReason: match.reason,
      routeMatchDistance: match.distanceMeters,
      routeMatchThreshold: match.thresholdMeters,
      routeSegmentIndex: match.segmentIndex,
      ...changes,
    })
  }
}

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-03-01T10:00:00') })
})

it('believes the second position off the route, and all that follow', () => {
  const drive = driver()
  expect([drive(0, 100), drive(40, 110), drive(45, 120), drive(60, 130)]).toEqual([false, false, true, true])
})

it.each<[string, Partial<NavigationPosition>]>([
  ['a forged position', { isSpoofed: true }],
  ['a rough position', { accuracy: 60 }],
  ['an old position', { timestamp: 0 }],
])('begins again after %s', (_, changes) => {
  const drive = driver()
  expect([drive(0, 100), drive(60, 110), drive(60, 120, changes), drive(60, 130)]).not.toContain(true)
  expect(drive(60, 140)).toBe(true)
})

it('notices in a while that somebody drives beside the route', () => {
  const drive = driver()
  drive(0, 0)
  const asked = Array.from({ length: 17 }, (_, second) => drive(35, 10 * second))
  expect(asked.indexOf(true)).toBe(15)
})

it('takes no high houses for a turn', () => {
  const drive = driver()
  const along = (second: number) => drive(second % 12 < 8 ? 70 : 5, 10 * second, { heading: 5 })
  expect(Array.from({ length: 60 }, (_, second) => along(second))).not.toContain(true)
  expect([drive(40, 700, { heading: 90 }), drive(50, 700, { heading: 90 })]).toEqual([false, true])
  // Past the end of the road, or where a turn was missed
  expect([drive(0, 900), drive(0, 1045, { heading: 0 }), drive(0, 1055, { heading: 0 })]).toContain(true)
})

it('takes no high houses for a turn at a red light, either, and tells when somebody drives on beside the route', () => {
  const drive = driver()
  drive(0, 500)
  const waits = Array.from({ length: 20 }, (_, second) =>
    drive(60 + second, 500, { speed: 0.3, heading: 90 }),
  )
  expect(waits).not.toContain(true)
  expect(drive(70, 510, { heading: 0 })).toBe(true)
})

it('takes no high houses for a turn where the road bends away from them', () => {
  const bend = testRoute([at(0, 0), at(0, 500), at(100, 1000)])
  const drive = driver({ route: bend, builtFrom: toLatLon(at(0, 0)) })
  drive(0, 400)
  expect([502, 508].map(along => drive(-60, along, { heading: 5 }))).toEqual([false, false])
})

it('gives whoever stands away from the road no new route again and again', () => {
  const standing = driver({ route, builtFrom: toLatLon(at(60, 100)) })
  const trembles = Array.from({ length: 60 }, (_, second) => standing(60 + (second % 3), 100, { speed: 0 }))
  expect(trembles).not.toContain(true)
  expect([standing(120, 100), standing(125, 100)]).toEqual([false, true])
})
