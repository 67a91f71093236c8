import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, reactive } from 'vue'
import { codedError } from '@/lib/codedError'
import { navigationService } from '../engine/navigationService'
import { toLatLon } from '../geometry'
import type { NavigationPosition } from '../navigationPosition'
import type { NavigationRoute } from '../route'
import { buildNavigationRoute } from '../routing/buildRoutes'
import { setAvoidEvents } from '../routing/routePenalties'
import { at, testRoute } from '../testRoute'
import { predictCurrentPosition, toNavigationPosition } from '../toNavigationPosition'
import { useGuidance, type GuidanceProps } from './useGuidance'

vi.mock('../routing/buildRoutes', async load => ({ ...(await load()), buildNavigationRoute: vi.fn() }))
const build = vi.mocked(buildNavigationRoute)

const [home, corner, goal] = [at(0, 0), at(1000, 0), at(1000, 500)]
const straight = testRoute([home, corner, goal])
const around = testRoute([home, at(0, 500), goal])
const offline = codedError('NAV_ROUTING_UNAVAILABLE', 'offline', { recoverable: true })

const measured = (east: number, north = 0, more: Partial<NavigationPosition> = {}) =>
  toNavigationPosition({
    ...toLatLon(at(east, north)),
    ...{ accuracy: 8, speed: 12, heading: 90, source: 'gps', confidence: 90, timestamp: Date.now() },
    ...more,
  })

let props: GuidanceProps
let guidance: ReturnType<typeof useGuidance>
const events = { routeBuilt: vi.fn(), routeError: vi.fn(), arrived: vi.fn() }
const reasons = () => events.routeBuilt.mock.calls.map(([route, { reason }]) => [route, reason])

async function setOff(given: Partial<GuidanceProps> = {}) {
  props = reactive({ destination: toLatLon(goal), currentPosition: measured(0), ...given }) as GuidanceProps
  const app = createApp({
    setup() {
      guidance = useGuidance(props, events)
      return () => h('i')
    },
  })
  app.mount(document.createElement('div'))
  ends.push(() => app.unmount())
  await settle()
}
const settle = () => vi.advanceTimersByTimeAsync(0)
async function driveTo(...where: Parameters<typeof measured>) {
  await vi.advanceTimersByTimeAsync(1000)
  props.currentPosition = measured(...where)
  await settle()
}

let ends: (() => void)[]
beforeEach(() => {
  vi.useFakeTimers()
  Object.values(events).forEach(event => event.mockClear())
  build.mockReset().mockResolvedValue(straight)
  setAvoidEvents([])
  ends = [() => vi.useRealTimers()]
  return () => ends.reverse().forEach(end => end())
})

it('leads to the destination, and says so only of an exact position', async () => {
  await setOff()
  expect(reasons()).toEqual([[straight, 'initial']])

  await driveTo(700)
  expect(guidance.progress.value).toMatchObject({ currentStep: { index: 1 } })
  expect(guidance.progress.value!.distanceToManeuver).toBeCloseTo(300, -1)

  await driveTo(1000, 250, { heading: 0 })
  await driveTo(1000, 495, { heading: 0, accuracy: 80 })
  expect(events.arrived).not.toHaveBeenCalled()
  await driveTo(1000, 498, { heading: 0 })
  expect(events.arrived).toHaveBeenCalledOnce()
})

it('leaves whoever waits at a red light before the place to turn round, however their phone trembles', async () => {
  build.mockResolvedValue(testRoute([home, corner, at(1000, 12), at(0, 12)]))
  await setOff()
  for (const east of [100, 112, 124]) await driveTo(east)
  for (const speed of [0.3, 0, 0]) await driveTo(130, 8, { speed, heading: 270 })
  expect(guidance.progress.value).toMatchObject({
    currentStep: { maneuver: 'continue' },
    distanceToManeuver: expect.closeTo(870, -1),
  })
})

it('shows the lanes from the first word of a turn on, until it is behind', async () => {
  const lanes = [{ valid: true, arrows: ['left'] }]
  const steps = straight.steps.map((step, index) => (index === 1 ? { ...step, lanes } : step))
  build.mockResolvedValue({ ...straight, steps })
  await setOff()
  const shown: unknown[] = []
  const way: Parameters<typeof measured>[] = [[400], [520], [560, 0, { speed: 3 }], [1000, 100]]
  for (const where of way) {
    await driveTo(...where)
    shown.push(guidance.lanes.value)
  }
  expect(shown).toEqual([undefined, lanes, lanes, undefined])
})

it('knows how fast somebody drives whose device tells no speed', async () => {
  await setOff()
  const speed = null
  for (let east = 0; east < 200; east += 12) await driveTo(east, 0, { speed })
  expect(measured(200, 0, { speed }).pace).toBeCloseTo(12, 0)
})

it('counts on without a signal, up to the turn and no further', async () => {
  await setOff()
  await driveTo(800)
  await driveTo(812)
  const predict = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(1000 * seconds)
    props.currentPosition = predictCurrentPosition()
    await settle()
    const { currentStep, distanceToManeuver } = guidance.progress.value!
    return [currentStep.index, Math.round(distanceToManeuver)]
  }
  expect(await predict(5)).toEqual([1, 128])
  await driveTo(960)
  expect(await predict(8)).toEqual([1, 2])
  expect(props.currentPosition!.lon).toBeCloseTo(corner[1], 4)
  await driveTo(930)
  expect(guidance.progress.value!.distanceToManeuver).toBeCloseTo(40, 0)
})

it('shows nothing of a route to where nobody wants to go any more', async () => {
  let answer: (route: NavigationRoute) => void
  build.mockReturnValueOnce(new Promise(resolve => (answer = resolve)))
  await setOff()
  props.destination = toLatLon(corner)
  await settle()
  answer!(around)
  await settle()
  expect(reasons()).toEqual([[straight, 'initial']])
})

it.each([
  ['goes on along the kept route', 600, [[straight, 'cold_restore']], 0],
  ['gives up away from the kept route', -900, [], 1],
])('%s where no new one can be had', async (_, east, built, failures) => {
  build.mockRejectedValue(offline)
  await setOff({
    currentPosition: measured(east),
    restoreCandidate: { route: straight, currentStepIndex: 0, fallbackOnly: true },
  })
  expect(reasons()).toEqual(built)
  expect(events.routeError).toHaveBeenCalledTimes(failures)
})

it('starts from where a browser has last seen somebody who stands still, and from no guess', async () => {
  const standing = { speed: 0, timestamp: Date.now() - 200_000 }
  await setOff({ currentPosition: measured(0, 0, standing) })
  expect(reasons()).toHaveLength(1)
  await setOff({ currentPosition: measured(0, 0, { source: 'ip' }) })
  expect(events.routeError).toHaveBeenCalledWith(
    expect.objectContaining({ code: 'NAV_ROUTING_AUTHORITY_REQUIRED' }),
  )
})

it('looks for one new route at a time after a wrong turn', async () => {
  await setOff()
  await driveTo(300)
  let answer: (route: NavigationRoute) => void
  build.mockReturnValue(new Promise(resolve => (answer = resolve)))
  for (const north of [100, 130, 160, 190, 220, 250]) await driveTo(300, -north, { heading: 180 })
  expect(build).toHaveBeenCalledTimes(2)
  expect(guidance.recalculating.value).toBe('recalculating')
  answer!(around)
  await settle()
  expect(reasons().at(-1)).toEqual([around, 'off_route'])
  expect(guidance.recalculating.value).toBe(null)
})

it('finds the way out for whoever turns off twice and stops there', async () => {
  await setOff()
  await driveTo(300)
  build.mockResolvedValue(testRoute([at(300, -80), at(600, -80), goal]))
  for (const south of [50, 80, 90, 130, 145]) await driveTo(300, -south, { heading: 180 })
  expect(guidance.recalculating.value).toBe('recalculating')
  build.mockResolvedValue(around)
  for (let seconds = 0; seconds < 10; seconds++) await driveTo(300, -145, { speed: 0, heading: null })
  expect([reasons().at(-1), guidance.recalculating.value]).toEqual([[around, 'off_route'], null])
})

it('looks for no other way to where somebody has just come out', async () => {
  await setOff()
  await driveTo(1000, 250, { heading: 0 })
  build.mockRejectedValue(offline)
  for (const north of [250, 280, 310, 340, 370, 400, 430, 460]) await driveTo(1060, north)
  for (const north of [490, 495, 500]) await driveTo(1000, north, { heading: 0 })
  await driveTo(1020, 500, { speed: 0, heading: null })
  expect(events.arrived).toHaveBeenCalledOnce()
  expect(build).toHaveBeenCalledTimes(2)
})

it('shows nothing of a turn missed without a line, until the driver is back on the route or has another', async () => {
  const connection = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  await setOff()
  const shown: unknown[] = []
  for (const east of [980, 1020, 1100, 1120, 1400, 990, 1100, 1120]) {
    await driveTo(east)
    shown.push(guidance.recalculating.value)
  }
  const left = 'recalculating'
  expect(shown).toEqual([null, null, null, left, left, null, null, left])

  connection.mockReturnValue(true)
  await driveTo(990)
  expect(build).toHaveBeenCalledOnce()
  build.mockResolvedValue(around)
  for (const east of [1140, 1160]) await driveTo(east)
  expect([reasons().at(-1), guidance.recalculating.value]).toEqual([[around, 'off_route'], null])
})

it('sends nobody back who returns to the turn that they have missed', async () => {
  await setOff()
  for (const east of [980, 1020]) await driveTo(east)
  for (const east of [1060, 1040, 1020, 1010]) await driveTo(east, 0, { heading: 270 })
  expect(guidance.progress.value!.currentStep.maneuver).toBe('continue')
})

it('leads around a road that others find closed, but not off one that the driver has chosen so', async () => {
  const closure = { id: 'c', event_type: 'road_closed', place: toLatLon(at(800, 10)), confirmations_count: 0 }
  await setOff()
  await driveTo(300)
  setAvoidEvents([closure])
  await settle()
  expect(guidance.isClosedAhead.value).toBe(true)
  expect(build).toHaveBeenCalledTimes(1)

  build.mockResolvedValue(around)
  setAvoidEvents([{ ...closure, confirmations_count: 1 }])
  await settle()
  expect(reasons().at(-1)).toEqual([around, 'off_route'])
  expect([guidance.isClosedAhead.value, guidance.detour.value !== null]).toEqual([false, true])

  build.mockClear().mockResolvedValue(straight)
  props.destination = { ...props.destination }
  await settle()
  await driveTo(310)
  expect(guidance.isClosedAhead.value).toBe(true)
  expect(build).toHaveBeenCalledTimes(1)
  await driveTo(900)
  expect(guidance.isClosedAhead.value).toBe(false)
})

it('misses the signal of a driver, and not that of somebody who stands still', async () => {
  await setOff()
  await driveTo(100)
  await vi.advanceTimersByTimeAsync(12_000)
  expect(guidance.hasSignal.value).toBe(false)
  await driveTo(110, 0, { speed: 0 })
  await vi.advanceTimersByTimeAsync(12_000)
  expect(guidance.hasSignal.value).toBe(true)
})

it('tells a driver who is only roughly located for long that no new route comes', async () => {
  await setOff()
  const isTold = async (accuracy: number, seconds: number) => {
    for (let second = 0; second < seconds; second++) await driveTo(100, 0, { accuracy })
    return guidance.isRough.value
  }
  expect([await isTold(120, 9), await isTold(120, 3)]).toEqual([false, true])
  expect([await isTold(49, 1), await isTold(51, 9)]).toEqual([false, false])
})

it('ends the navigation with the sign', async () => {
  await setOff()
  ends.pop()!()
  await nextTick()
  expect(navigationService.getIsNavigating()).toBe(false)
})
