import { beforeEach, describe, expect, it, vi } from 'vitest'
import { distanceMeters } from '@/lib/distanceMeters'
import { toLatLon } from '../geometry'
import type { LatLonPair, NavigationRoute } from '../route'
import { at, testRoute } from '../testRoute'
import { createDeadReckoning } from './deadReckoning'
import { createRouteMatching } from './routeMatching'

beforeEach(() => {
  vi.useFakeTimers()
})

/** Somebody with two positions behind them. */
function driver(
  route: NavigationRoute | null,
  position: LatLonPair,
  speed: number,
  ...headings: (number | null)[]
) {
  const current = () => route
  const reckoning = createDeadReckoning(current, createRouteMatching(current))
  const [before = null, now = before] = headings
  reckoning.addPositionToHistory(...position, speed, before)
  vi.advanceTimersByTime(1000)
  reckoning.addPositionToHistory(...position, speed, now)
  return {
    ...reckoning,
    after(seconds: number) {
      vi.advanceTimersByTime(seconds * 1000)
      return reckoning.predictPosition()!
    },
  }
}
const metersBetween = (place: { lat: number; lon: number }, point: LatLonPair) =>
  distanceMeters(place, toLatLon(point))

it('goes on straight where there is no route', () => {
  const place = driver(null, at(0, 0), 36, 0).after(4)
  expect(metersBetween(place, at(0, 40))).toBeLessThan(1)
  expect(place).toMatchObject({ confidence: 60, isStale: false, speed: 36 })
  expect(driver(null, at(0, 0), 36).after(4)).toBeNull()
})

it('follows the route round the bend in a tunnel', () => {
  const route = testRoute([at(0, 0), at(0, 100), at(500, 100)])
  const place = driver(route, at(6, 60), 72, 0).after(9)
  expect(metersBetween(place, at(140, 100))).toBeLessThan(1)
  expect(place.heading).toBeCloseTo(90, 0)
  expect(metersBetween(driver(route, at(6, 60), 72, 180).after(1), at(6, 40))).toBeLessThan(1)
})

it('keeps whoever stands on the road, and whoever is lost where they were', () => {
  const route = testRoute([at(0, 0), at(0, 100)])
  const standing = driver(route, at(6, 60), 0, 0)
  expect(standing.after(0.4)).toBeNull()
  const place = standing.after(9.6)
  expect(metersBetween(place, at(0, 60))).toBeLessThan(1)
  expect(place.confidence).toBe(35)
  expect(standing.after(1)).toMatchObject({ ...toLatLon(at(6, 60)), isStale: true, confidence: 5 })
})

it('turns by the shorter side', () => expect(driver(null, at(0, 0), 36, 350, 10).after(1).heading).toBe(358))

describe('the signal', () => {
  it.each([
    [4, 'gps', 0, 'excellent', 'GPS'],
    [15, 'gps', 0, 'good', 'GPS'],
    [40, 'gps', 0, 'weak', 'GPS'],
    [40, 'wifi_rtt', 0, 'weak', 'WiFi'],
    [80, 'gps', 0, 'weak', 'Низкая точность'],
    [4, 'network', 0, 'weak', 'Сеть'],
    [4, 'gps', 6, 'weak', 'Предсказание'],
    [4, 'gps', 11, 'lost', 'Нет сигнала'],
  ])('with %i m by %s after %i s is %s', (accuracy, source, seconds, status, label) => {
    const { updateGpsSignalData, getGPSStatus } = driver(null, at(0, 0), 0)
    updateGpsSignalData(accuracy, source)
    vi.advanceTimersByTime(seconds * 1000)
    expect(getGPSStatus()).toMatchObject({ status, label })
  })
})
