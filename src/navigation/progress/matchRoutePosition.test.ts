import { expect, it } from 'vitest'
import { toLatLon } from '../geometry'
import type { LatLonPair } from '../route'
import { at, testRoute } from '../testRoute'
import { matchRoutePosition, type MeasuredMotion } from './matchRoutePosition'
import { createRouteMatching } from './routeMatching'

const north = [at(0, 0), at(0, 1000)]
/** A kilometre north in stretches of 10 m, and back on the other side of the street. */
const thereAndBack = [
  ...Array.from({ length: 101 }, (_, index) => at(0, 10 * index)),
  ...Array.from({ length: 101 }, (_, index) => at(8, 1000 - 10 * index)),
]
const match = (
  position: LatLonPair,
  motion: MeasuredMotion = {},
  geometry = north,
  previousSegmentIndex?: number,
) => matchRoutePosition({ ...toLatLon(position), ...motion, geometry, previousSegmentIndex })

it('finds the place on the road', () => {
  const found = match(at(20, 400), { speedMps: 10, headingDegrees: 350 })
  expect(found).toMatchObject({ matched: true, reason: 'matched', segmentIndex: 0, segmentBearing: 0 })
  expect(found.segmentProgress).toBeCloseTo(0.4, 3)
  expect(found.distanceMeters).toBeCloseTo(20, 0)
  expect(found.headingDifference).toBeCloseTo(10, 5)
  expect(match(at(20, 400), { speedMps: 1.4, headingDegrees: 350 }).headingDifference).toBeNull()
})

it.each<[string, MeasuredMotion, number]>([
  ['standing', {}, 12],
  ['standing on an unknown accuracy', { accuracyMeters: 0 }, 12],
  ['in town', { speedMps: 10, accuracyMeters: 20 }, 32],
  ['fast on a rough position', { speedMps: 20, accuracyMeters: 60 }, 65],
])('allows whoever is %s their distance from the road', (_, motion, meters) =>
  expect(match(at(0, 0), motion).thresholdMeters).toBe(meters),
)

it.each<[string, ReturnType<typeof match>]>([
  ['outside-route-corridor', match(at(40, 400), { speedMps: 10 })],
  ['accuracy-too-low', match(at(0, 0), { accuracyMeters: 150.1 })],
  ['route-unavailable', match(at(0, 0), {}, [at(0, 0)])],
  ['invalid-position', match([NaN, 20])],
])('tells %s', (reason, found) => expect(found).toMatchObject({ matched: false, reason }))

it('keeps to the side of the street on which somebody drives', () => {
  const between = at(4.5, 500)
  expect(match(between, { speedMps: 10, headingDegrees: 0 }, thereAndBack).segmentIndex).toBeLessThan(100)
  expect(match(between, { speedMps: 10, headingDegrees: 180 }, thereAndBack).segmentIndex).toBeGreaterThan(
    100,
  )
  expect(match(between, {}, thereAndBack, 48).segmentIndex).toBeLessThan(100)
})

it('leaves whoever waits at a light on their side of a wide street, before the place to turn round', () => {
  const avenue = [at(0, 0), at(0, 1000), at(-12, 1000), at(-12, 0)]
  expect(match(at(-8, 500), {}, avenue, 0).segmentIndex).toBe(0)
})

it('follows somebody who leaps ahead, and takes a new route as new', () => {
  let route = testRoute(thereAndBack)
  const follow = createRouteMatching(() => route)
  expect(follow(toLatLon(at(0, 55)))).toMatchObject({ matched: true, segmentIndex: 5 })
  expect(follow(toLatLon(at(12, 35)))).toMatchObject({
    matched: true,
    segmentIndex: expect.toSatisfy(i => i > 190),
  })
  route = testRoute(north)
  expect(follow(toLatLon(at(0, 55)))).toMatchObject({ matched: true, segmentIndex: 0 })
})
