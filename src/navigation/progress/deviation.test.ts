import { beforeEach, expect, it, vi } from 'vitest'
import { toLatLon } from '../geometry'
import type { NavigationPosition } from '../navigationPosition'
import { at, testRoute } from '../testRoute'
import { createDeviationCheck } from './deviation'
import { matchRoutePosition } from './matchRoutePosition'

const route = testRoute([at(0, 0), at(0, 1000)])

/** Somebody who drives beside the route, a position each second. */
function driver(followed = { route, builtFrom: toLatLon(at(0, 0)) }) {
  const check = createDeviationCheck(() => followed)
  return (aside: number, along: number, changes: Partial<NavigationPosition> = {}) => {
    vi.advanceTimersByTime(1000)
    const place = toLatLon(at(aside, along))
    const motion = { accuracyMeters: 10, speedMps: changes.speed ?? 10 }
    const match = matchRoutePosition({ ...place, ...motion, geometry: route.geometry })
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
      ...changes,
    })
  }
}

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-03-01T10:00:00') })
})

it('believes the second position off the route', () => {
  const drive = driver()
  expect([drive(0, 100), drive(40, 110), drive(45, 120), drive(60, 130)]).toEqual([false, false, true, false])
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

it('gives whoever stands away from the road no new route again and again', () => {
  const standing = driver({ route, builtFrom: toLatLon(at(60, 100)) })
  const trembles = Array.from({ length: 60 }, (_, second) => standing(60 + (second % 3), 100, { speed: 0 }))
  expect(trembles).not.toContain(true)
  expect([standing(120, 100), standing(125, 100)]).toEqual([false, true])
})
