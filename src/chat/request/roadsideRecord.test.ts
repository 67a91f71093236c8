import { expect, it } from 'vitest'
import { applyRoadsideRealtimeUpdate, mergeRoadsideRequest } from './roadsideRecord'

const NOW = Date.parse('2026-12-24T20:00:00.000Z')
const at = (seconds: number) => new Date(NOW + seconds * 1000).toISOString()
const chosen = { id: 'r1', status: 'accepted', en_route: false }
const driving = { id: 'r1', status: 'in_progress', en_route: true, helper_location_updated: at(0) }
const place = { helpRequestId: 'r1', latitude: 54.7, longitude: 20.5, location_verified: true }

const hear = (request: object, kind: string, update: object, receivedAtMs = NOW) =>
  applyRoadsideRealtimeUpdate(
    request as Record<string, unknown>,
    { ...place, ...update },
    { kind, receivedAtMs },
  )

it('lets the helper set out, with their place and the first estimate', () =>
  expect(
    hear(chosen, 'en_route', { timestamp: NOW, eta_minutes: 7, distance_km: '3.1', accuracy: -1 }),
  ).toEqual({
    ...chosen,
    status: 'in_progress',
    en_route: true,
    en_route_started_at: at(0),
    helper_last_lat: 54.7,
    helper_last_lon: 20.5,
    helper_location_updated: at(0),
    helper_location_verified: true,
    helper_location_assurance: null,
    helper_eta_minutes: 7,
    en_route_eta: 7,
    helper_distance_km: 3.1,
    en_route_distance: 3.1,
    __roadside_location_order_ms: NOW,
    __roadside_status_order_ms: NOW,
  }))

it.each([
  ['another request', 'en_route', chosen, { helpRequestId: 'r2', timestamp: NOW }],
  ['no known time', 'en_route', chosen, { timestamp: String(NOW) }],
  ['the future', 'en_route', chosen, { timestamp: NOW + 11_000 }],
  ['a position before the start', 'location', chosen, { timestamp: NOW }],
  ['an old position', 'location', driving, { timestamp: at(-1) }],
  ['a position without a place', 'location', driving, { latitude: null, timestamp: at(1) }],
  ['another kind', 'arrived', driving, { timestamp: at(1) }],
])('hears nothing new from %s', (_, kind, request, update) =>
  expect(hear(request, kind, update)).toBe(request),
)

it('takes a live position of the same moment as the service’s once', () => {
  const moved = hear(driving, 'location', { timestamp: at(0) })
  expect(moved).toMatchObject({ helper_last_lat: 54.7, __roadside_location_order_ms: NOW })
  expect(hear(moved, 'location', { timestamp: at(0), latitude: 50 })).toBe(moved)
})

it.each([60, -60])('follows a helper whose clock differs by %i seconds, and never back', ahead => {
  const tell = (request: object, second: number, told = second) =>
    hear(request, 'location', { timestamp: at(told + ahead), distance_km: 9 - told }, NOW + second * 1000)
  const moved = tell({ ...driving, helper_location_updated: at(ahead) }, 1)
  expect(moved).toMatchObject({ en_route_distance: 8 })
  expect(tell(moved, 2, 1), 'repeated').toBe(moved)
  expect(tell(moved, 2, 0.5), 'late').toBe(moved)

  const fresh = { ...driving, helper_location_updated: at(2 + ahead), en_route_distance: 7 }
  const reloaded = mergeRoadsideRequest(moved, fresh)!
  expect(reloaded).toMatchObject({ en_route_distance: 7 })
  const helper_location_updated = at(Math.min(3, 3 + ahead))
  expect(tell(reloaded, 3)).toMatchObject({ en_route_distance: 6, helper_location_updated })
})

it('goes on when the helper’s clock, which was fast, is put right on the way', () => {
  const moved = hear(driving, 'location', { timestamp: at(3600) })
  expect(hear(moved, 'location', { timestamp: at(1), distance_km: 1 })).toMatchObject({
    en_route_distance: 1,
  })
})

it('moves the helper of a completed request without opening it again', () =>
  expect(hear({ ...chosen, status: 'completed' }, 'en_route', { timestamp: NOW })).toMatchObject({
    status: 'completed',
    en_route: false,
    helper_last_lat: 54.7,
  }))

const live = hear(chosen, 'en_route', { timestamp: NOW, eta_minutes: 7 })

it.each([
  [
    'a reply from before the start',
    live,
    { ...chosen, updated_at: at(0) },
    { en_route: true, en_route_eta: 7 },
  ],
  ['a later reply', live, { ...chosen, updated_at: at(1) }, { en_route: false, status: 'accepted' }],
  ['an end', live, { id: 'r1', status: 'completed' }, { status: 'completed', en_route: false }],
  [
    'anything after the end',
    { ...live, status: 'completed' },
    { ...driving, updated_at: at(9) },
    { status: 'completed', en_route: false, helper_location_verified: false },
  ],
  [
    'what was read before the work was done',
    { ...live, helper_marked_done: true },
    { id: 'r1', helper_marked_done: false },
    { helper_marked_done: true },
  ],
  ['what says nothing of the own rating', { ...live, userHasRated: true }, chosen, { userHasRated: true }],
  ['another request', live, { id: 'r2', status: 'cancelled' }, live],
  ['nothing', live, null, live],
])('after %s it is still right', (_, local, fresh, merged) =>
  expect(mergeRoadsideRequest(local, fresh)).toMatchObject(merged),
)

it('takes a later position of the service with all that belongs to it', () => {
  const fresh = { id: 'r1', helper_last_lat: 50, helper_last_lon: 20, helper_location_updated: at(5) }
  expect(mergeRoadsideRequest(live, fresh)).toEqual({
    ...fresh,
    status: 'in_progress',
    en_route: true,
    en_route_started_at: at(0),
    helper_location_verified: false,
    helper_location_assurance: null,
    __roadside_status_order_ms: NOW,
  })
})

it('begins with the first record that comes', () => {
  expect(mergeRoadsideRequest(null, chosen)).toEqual(chosen)
  expect(mergeRoadsideRequest(null, 'nothing')).toBeNull()
})
