import { expect, test } from 'vitest'
import { shallowRef } from 'vue'
import type { NavigationPosition } from '@/navigation/navigationPosition'
import type { LatLonPair } from '@/navigation/route'
import { useRemainingRoute } from './useRemainingRoute'

test('the road behind a driver leaves the map, and comes back with no position beside it', () => {
  const line: LatLonPair[] = [
    [54.7, 20.5],
    [54.71, 20.5],
    [54.71, 20.52],
  ]
  const route = shallowRef<readonly LatLonPair[] | undefined>(line)
  const position = shallowRef<NavigationPosition | null>(null)
  const ahead = useRemainingRoute(route, position)
  const drive = (displayLat: number, displayLon: number, more: Partial<NavigationPosition>) =>
    (position.value = { lat: 54.7, lon: 20.5, displayLat, displayLon, ...more })
  expect(ahead.value).toEqual(line)

  drive(54.705, 20.5, { routeMatched: true, routeSegmentIndex: 0 })
  expect(ahead.value).toEqual([[54.705, 20.5], line[1], line[2]])
  const { value: shown } = ahead
  drive(54.705, 20.5, { routeMatched: true, routeSegmentIndex: 0, speed: 0 })
  expect(ahead.value).toBe(shown)
  drive(54.71, 20.51, { isPredicted: true, routeSegmentIndex: 1 })
  expect(ahead.value).toEqual([[54.71, 20.51], line[2]])
  drive(54.72, 20.51, { routeMatched: false, routeSegmentIndex: 0 })
  expect(ahead.value).toEqual([[54.71, 20.51], line[2]])

  const other: LatLonPair[] = [
    [54.72, 20.51],
    [54.71, 20.52],
  ]
  route.value = other
  expect(ahead.value).toBe(other)
})
