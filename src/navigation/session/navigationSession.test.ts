import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { NavigationRoute } from '../route'
import { readNavigationRouteCache, writeNavigationRouteCache } from './navigationRouteCache'
import {
  createNavigationSessionSnapshot,
  readNavigationSessionSnapshot,
  writeNavigationSessionSnapshot,
} from './navigationSessionSnapshot'
import { restoreRouteProgress } from './restoreRouteProgress'

const [SNAPSHOT, ROUTE] = ['kivrel:navigation-session-snapshot:v1', 'tarvex_navigation_route_cache_v3']
const HOUR = 3_600_000
const HOME = { lat: 54.71, lon: 20.51 }
const start = (requestId?: string) => createNavigationSessionSnapshot('igor', HOME, requestId)!
const later = (ms: number) => vi.setSystemTime(Date.now() + ms)

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers({ now: new Date('2026-05-01T20:00:00Z') })
})
afterEach(() => vi.useRealTimers())

describe('a navigation that is kept', () => {
  it('comes back to the person who began it, and is gone for anybody else', () => {
    const kept = writeNavigationSessionSnapshot(start('request-1'))
    expect(readNavigationSessionSnapshot('igor')).toEqual(kept)
    expect(readNavigationSessionSnapshot('anna')).toBeNull()
    expect(localStorage.getItem(SNAPSHOT)).toBeNull()
  })

  it('lasts for two hours after it was last refreshed, and for six in all', () => {
    let kept = writeNavigationSessionSnapshot(start())!
    for (const hours of [2, 2, 2]) {
      later(hours * HOUR)
      expect(readNavigationSessionSnapshot('igor')).toEqual(kept)
      kept = writeNavigationSessionSnapshot(kept)!
    }
    later(1)
    expect(readNavigationSessionSnapshot('igor')).toBeNull()

    writeNavigationSessionSnapshot(start())
    later(2 * HOUR + 1)
    expect(readNavigationSessionSnapshot('igor')).toBeNull()
  })

  it('is kept on when the clock is set back', () => {
    const kept = writeNavigationSessionSnapshot(start())!
    later(-3 * HOUR)
    expect(writeNavigationSessionSnapshot(kept)).not.toBeNull()
    expect(readNavigationSessionSnapshot('igor')).toMatchObject({ sessionId: kept.sessionId })
  })

  it.each([
    ['a source without its request', { source: 'request' }],
    ['a request without its source', { requestId: 'request-1' }],
    ['coordinates as text', { destination: { lat: '54.71', lon: 20.51 } }],
    ['an id with a blank', { ownerId: 'igor ' }],
    ['a field that nobody knows', { name: 'home' }],
    ['a time ahead of the clock', { updatedAt: Date.parse('2026-05-01T20:00:31Z') }],
  ])('is not read with %s', (_, change) => {
    localStorage.setItem(SNAPSHOT, JSON.stringify({ ...start(), ...change }))
    expect(readNavigationSessionSnapshot('igor')).toBeNull()
    expect(localStorage.getItem(SNAPSHOT)).toBeNull()
  })

  it('is not begun to where nothing is', () => {
    expect(createNavigationSessionSnapshot('igor', { lat: 0, lon: 0 })).toBeNull()
  })
})

describe('its route', () => {
  const step = (index: number, accumulatedDistance: number, distance: number) => ({
    ...{ index, accumulatedDistance, distance, duration: 60, mode: 'driving' },
    ...{ icon: '↑', maneuver: 'continue', name: 'Ленинский проспект', location: null },
  })
  const route: NavigationRoute = {
    id: 0,
    distance: 2000,
    duration: 120,
    geometry: [
      [54.7, 20.5],
      [54.71, 20.51],
    ],
    steps: [step(0, 0, 1000), { ...step(1, 1000, 1000), lanes: [{ valid: true, arrows: ['left'] }] }],
    communityHazardStatus: 'advisory',
    communityHazardCoverage: 'full',
    communityHazardPenaltySeconds: 90,
    communityHazardCount: 1,
    communityHazards: [{ id: 'crash' }],
  }

  it('comes back for four hours, without what was reported on it', () => {
    const session = start()
    expect(writeNavigationRouteCache(session, route)).toBe(true)
    later(4 * HOUR)
    const { geometry, steps } = route
    expect(readNavigationRouteCache(session)).toMatchObject({
      ...{ geometry, steps, communityHazardStatus: 'unknown', communityHazards: [] },
    })
    later(1)
    expect(readNavigationRouteCache(session)).toBeNull()
    expect(localStorage.getItem(ROUTE)).toBeNull()
  })

  it.each([
    ['another navigation', { sessionId: 'other' }],
    ['another person', { ownerId: 'anna' }],
    ['another place', { destination: { ...HOME, lat: 54.710001 } }],
  ])('is not taken for that of %s', (_, change) => {
    const session = start()
    writeNavigationRouteCache(session, route)
    expect(readNavigationRouteCache({ ...session, ...change })).toBeNull()
  })

  it.each<[string, Partial<NavigationRoute>]>([
    ['leads nowhere', { geometry: [route.geometry[0]!, route.geometry[0]!] }],
    ['has steps that leave a gap', { steps: [step(0, 0, 1000), step(1, 1002, 998)] }],
    ['is longer than its steps', { distance: 2200 }],
    [
      'crosses by a ferry that was to be avoided',
      { avoidFerries: true, steps: [{ ...step(0, 0, 2000), mode: 'ferry' }] },
    ],
  ])('is not kept when it %s', (_, change) => {
    expect(writeNavigationRouteCache(start(), { ...route, ...change })).toBe(false)
  })

  // Half of the way is at 54.705; a thousandth of a degree of latitude is 111 m.
  it.each([
    ['its first step', { lat: 54.7049, lon: 20.5049 }, 0],
    ['its second step', { lat: 54.7051, lon: 20.5051 }, 1],
    ['nowhere for a rough position', { lat: 54.7051, lon: 20.5051, accuracy: 51 }, null],
    ['nowhere from the next street', { lat: 54.7061, lon: 20.5051 }, null],
  ])('is taken up again at %s', (_, position, step) => {
    const progress = restoreRouteProgress(route, { accuracy: 50, speed: 10, ...position })
    expect(progress?.currentStepIndex ?? null).toBe(step)
  })
})
