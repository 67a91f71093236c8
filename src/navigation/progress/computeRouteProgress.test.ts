import { describe, expect, it } from 'vitest'
import { toLatLon } from '../geometry'
import type { LatLonPair, NavigationRoute } from '../route'
import { at, testRoute } from '../testRoute'
import { computeRouteProgress } from './computeRouteProgress'
import { matchRoutePosition } from './matchRoutePosition'

const corner = testRoute([at(0, 0), at(0, 1000), at(500, 1000)])

function progress(position: LatLonPair, route = corner, before: { step?: number; meters?: number } = {}) {
  const match = matchRoutePosition({ ...toLatLon(position), geometry: route.geometry, speedMps: 10 })
  return computeRouteProgress({
    route,
    match,
    previousStepIndex: before.step,
    previousRouteProgressMeters: before.meters,
  })
}

describe('progress', () => {
  it.each([
    [at(5, 400), 400, 0],
    [at(300, 1000), 1300, 1],
    [at(500, 1000), 1500, 2],
  ])('tells how far somebody has come, and with which step', (position, meters, currentStepIndex) =>
    expect(progress(position)).toMatchObject({
      accepted: true,
      routeProgressMeters: expect.closeTo(meters, -1),
      currentStepIndex,
    }),
  )

  it('never goes back', () => {
    const held = progress(at(0, 970), corner, { step: 1, meters: 1010 })
    expect(held).toMatchObject({ currentStepIndex: 1, routeProgressMeters: 1010 })
    expect(held).toHaveProperty('matchedRouteProgressMeters', expect.closeTo(970, -1))
  })

  it('reaches the end of a route whose distances are rounded', () => {
    const rounded = testRoute(corner.geometry, { distance: corner.distance - 0.1 })
    expect(progress(at(499, 1000), rounded, { step: 1 })).toMatchObject({
      accepted: true,
      currentStepIndex: 1,
    })
    expect(progress(at(500, 1000), rounded)).toMatchObject({ routeProgressMeters: rounded.distance })
  })

  it('does not take the way back for the way there', () => {
    const loop = testRoute([at(0, 0), at(0, 1000), at(20, 1000), at(3, 990), at(3, 0)])
    expect(progress(at(1, 300), loop)).toMatchObject({ accepted: false, reason: 'ambiguous-route-match' })
    expect(progress(at(1, 300), loop, { meters: 280 })).toMatchObject({ accepted: true })
  })
})

const [first, ...others] = corner.steps
it.each<[string, Partial<NavigationRoute>]>([
  ['invalid-route-distance', { distance: 0 }],
  ['invalid-route-geometry', { geometry: [at(0, 0), at(0, 0)] }],
  ['route-too-large', { geometry: Array.from({ length: 50_001 }, (_, index) => at(0, index)) }],
  ['invalid-steps', { steps: [] }],
  ['invalid-steps', { steps: [{ ...first!, index: 3 }, ...others] }],
  ['invalid-step-progress', { steps: [{ ...first!, distance: 990 }, ...others] }],
  ['invalid-step-progress', { distance: 1400 }],
])('refuses a route with %s', (reason, changes) =>
  expect(progress(at(0, 0), testRoute(corner.geometry, changes))).toEqual({ accepted: false, reason }),
)

it('refuses a place on another route', () => {
  const match = matchRoutePosition({ ...toLatLon(at(0, 400)), geometry: [at(0, 0), at(0, 900)] })
  expect(computeRouteProgress({ route: corner, match })).toEqual({
    accepted: false,
    reason: 'stale-route-match',
  })
  expect(computeRouteProgress({ route: corner, match: null })).toMatchObject({ reason: 'unmatched-position' })
})
