import { mount, type VueWrapper } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { shallowRef } from 'vue'
import type { LocationFix } from '@/location/locationFix'
import { navigationService } from '@/navigation/engine/navigationService'
import { toLatLon } from '@/navigation/geometry'
import { createDeadReckoning } from '@/navigation/progress/deadReckoning'
import { createRouteMatching } from '@/navigation/progress/routeMatching'
import { at, testRoute } from '@/navigation/testRoute'
import { mapStageInjectionKey, type GuidedMarkerMotion, type MapStage } from '../mapStage'
import { GuidedPointTracker } from './GuidedPointTracker'

const route = testRoute([at(0, 0), at(0, 3000)])
const ownFix = shallowRef<LocationFix | null>(null)
const guided = shallowRef<GuidedMarkerMotion | null>(null)
let drive: VueWrapper
let addPosition: ReturnType<typeof createDeadReckoning>['addPositionToHistory']

function measure(aside: number, along: number, changes: Partial<LocationFix> = {}) {
  const fix = { ...toLatLon(at(aside, along)), accuracy: 8, speed: 10, isMoving: true, ...changes }
  ownFix.value = fix
  addPosition(fix.lat, fix.lon, 3.6 * fix.speed!)
}
const place = (aside: number, along: number) => {
  const { lat, lon } = toLatLon(at(aside, along))
  return { lat: expect.closeTo(lat, 5), lon: expect.closeTo(lon, 5) }
}

beforeEach(() => {
  vi.useFakeTimers()
  const match = createRouteMatching(() => route)
  const reckoning = createDeadReckoning(() => route, match)
  addPosition = reckoning.addPositionToHistory
  vi.spyOn(navigationService, 'matchPositionToCurrentRoute').mockImplementation(match)
  vi.spyOn(navigationService, 'predictPosition').mockImplementation(reckoning.predictPosition)
  ownFix.value = null
  const stage = { ownFix, guided, map: { getZoom: () => 16 } } as unknown as MapStage
  drive = mount(GuidedPointTracker, {
    global: { provide: { [mapStageInjectionKey as symbol]: shallowRef(stage) } },
  })
  return () => drive.unmount()
})

it('keeps whoever drives on the road, and leaves whoever is beside it there', () => {
  measure(9, 100)
  expect(guided.value).toMatchObject({ to: place(0, 100), heading: 0, even: true })
  expect(guided.value!.position).toMatchObject({ ...place(9, 100), routeMatched: true, routeBearing: 0 })
  measure(50, 110)
  expect(guided.value).toMatchObject({ to: place(50, 110), heading: null })
  measure(9, 120, { isSpoofed: true })
  expect(guided.value!.position).toMatchObject({ routeMatched: false, routeMatchReason: 'route-unavailable' })
  drive.unmount()
  expect(guided.value).toBeNull()
})

it('goes on in a tunnel, for as long as anybody can tell', () => {
  measure(5, 100)
  vi.advanceTimersByTime(1000)
  measure(5, 110)
  vi.advanceTimersByTime(1400)
  expect(guided.value).toMatchObject({ to: place(0, 110), position: { speed: 10 } })
  vi.advanceTimersByTime(3600)
  expect(guided.value).toMatchObject({ to: place(0, 160), position: { isPredicted: true, accuracy: 100 } })
  vi.advanceTimersByTime(60_000)
  expect(guided.value).toMatchObject({ to: place(0, 210) })
  measure(5, 500)
  expect(guided.value).toMatchObject({ to: place(0, 500), position: { routeMatched: true } })
})

it('lets whoever waits at a light wait', () => {
  measure(5, 100)
  measure(5, 101, { speed: 0, isMoving: false })
  vi.advanceTimersByTime(5000)
  expect(guided.value).toMatchObject({ to: place(0, 100), position: { speed: 0 } })
})
