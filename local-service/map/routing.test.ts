/*
 * Plans ways between known places through the running test service and checks their shape, steps,
 * lanes, refusals, hazards and times in traffic. Most tests go from place 2 to place 4, so the
 * expected figures describe the same three ways. Each test starts its own service, so a map event
 * changed in one does not reach another.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../testing'
import { place } from '../town/places'

const at = (number: number) => ({ lat: place(number).latitude, lon: place(number).longitude })

async function planner() {
  const service = await serviceForTest()
  const plan = (waypoints: unknown[], options = {}) =>
    service.call('POST', '/routing/routes', { body: { waypoints, options } })
  return { ...service, plan }
}

it('leads from the helper to who waits, in three ways along the streets', async () => {
  const { plan } = await planner()
  const { code, routes } = (await plan([at(2), at(4)])).body
  expect(code).toBe('Ok')
  expect(routes).toHaveLength(3)
  for (const { distance, duration, geometry, legs } of routes) {
    // With 0 digits toBeCloseTo allows a difference of less than half a kilometre.
    expect(distance / 1000).toBeCloseTo(3.1, 0)
    expect(duration / 60).toBeGreaterThan(4)
    expect(duration / 60).toBeLessThan(5.5)
    expect([geometry.coordinates[0], geometry.coordinates.at(-1)]).toEqual([
      [20.506, 54.713],
      [20.487, 54.7265],
    ])
    expect(legs).toHaveLength(1)
  }
  // Empty names and missing modifiers are filtered out, so a stretch without a street reads just
  // 'depart' or 'turn right'.
  const steps = routes[0].legs[0].steps.map(
    ({ name, maneuver }: { name: string; maneuver: { type: string; modifier?: string } }) =>
      [maneuver.type, maneuver.modifier, name].filter(Boolean).join(' '),
  )
  expect(steps).toEqual([
    'depart',
    'turn left Кленовая улица',
    'turn left Озёрная улица',
    'turn right Липовая улица',
    'turn right',
    'arrive',
  ])
})

it('tells which lanes lead round a corner of two streets', async () => {
  const { plan } = await planner()
  const [{ legs }] = (await plan([at(2), at(4)])).body.routes
  // Lanes are told only where the way leaves a named street. The first turn comes from a stretch
  // without one, so it has none, just like departure and arrival. Turning left out of a street
  // leaves the first of its two lanes valid, turning right the second.
  expect(
    legs[0].steps.map(({ intersections }: { intersections: [{ lanes?: { valid: boolean }[] }] }) =>
      intersections[0].lanes?.map(({ valid }) => valid),
    ),
  ).toEqual([undefined, undefined, [true, false], [false, true], [false, true], undefined])
})

it('has one way where nothing has to be crossed, or no other is asked for', async () => {
  const { plan } = await planner()
  // The destination lies due north of the start, on the same longitude, so there is a single way.
  expect((await plan([at(2), { ...at(2), lat: 54.73 }])).body.routes).toHaveLength(1)
  const [route, ...others] = (await plan([at(2), at(4)], { alternatives: false, steps: false })).body.routes
  expect([others, route.legs[0].steps]).toEqual([[], []])
})

// In order: the same point twice is under 1 metre, the second pair is more than 1000 km apart,
// latitude 89 is beyond the last street at 85, and 95 already fails the check of the input.
it.each([
  ['NoRoute', at(2), at(2)],
  ['NoRoute', at(2), { lat: 43.1, lon: 131.9 }],
  ['NoSegment', at(2), { lat: 89, lon: 20 }],
  ['VALIDATION_FAILED', at(2), { lat: 95, lon: 20 }],
])('answers %s from %o to %o', async (code, from, to) => {
  const { plan } = await planner()
  expect(await plan([from, to])).toMatchObject({ status: 400, body: { code } })
})

it('knows what drivers have confirmed beside the way', async () => {
  const { plan, state } = await planner()
  const hazards = async () => (await plan([at(2), at(4)])).body.routes[0].kivrel
  expect(await hazards()).toMatchObject({ communityHazardStatus: 'clear', communityHazards: [] })

  const [event] = state.mapEvents.values()
  // The event is moved about 111 metres north of the start, within the 180 metres that count as
  // beside the way. Its confirmations and expiry stay as planted, and both must already let it
  // count.
  Object.assign(event!, { event_type: 'road_closed', latitude: 54.714, longitude: 20.506 })
  expect(await hazards()).toEqual({
    communityHazardStatus: 'reported_blockage',
    communityHazardCoverage: 'full',
    communityHazardPenaltySeconds: 900,
    communityHazardCount: 1,
    communityHazards: [{ id: event!.id, event_type: 'road_closed', latitude: 54.714, longitude: 20.506 }],
  })
})

it('tells how long the same ways take in traffic: twice as long on the avenues from west to east', async () => {
  const { origin } = await planner()
  const query = 'transportMode=car&origin=54.713,20.506&destination=54.7265,20.487&alternatives=2'
  const { routes } = await (await fetch(`${origin}/traffic/v8/routes?${query}`)).json()
  // Only the second way uses a jammed avenue: about 84 of its 266 seconds are spent there and
  // count twice, which makes 350.
  expect(routes.map((route: { sections: [{ summary: object }] }) => route.sections[0].summary)).toEqual([
    { length: 3103, baseDuration: 308, duration: 308 },
    { length: 3103, baseDuration: 266, duration: 350 },
    { length: 3103, baseDuration: 308, duration: 308 },
  ])
})
