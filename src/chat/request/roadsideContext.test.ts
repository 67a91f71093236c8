import { expect, it } from 'vitest'
import { buildRoadsideContext, type RoadsideActions } from './roadsideContext'
import { readRoadsideRequest } from './roadsideRequest'

const [OWNER, HELPER] = ['anna', 'igor']
const NOW = Date.parse('2026-12-24T20:00:00.000Z')
const ago = (ms: number) => new Date(NOW - ms).toISOString()
const driving = {
  id: 'r1',
  status: 'in_progress',
  user_id: OWNER,
  helper_id: HELPER,
  en_route: true,
  en_route_eta: 7,
  en_route_distance: '3.1',
  latitude: 54.7,
  longitude: 20.5,
  helper_last_lat: 54.71,
  helper_last_lon: 20.51,
  helper_location_updated: ago(20_000),
  helper_location_verified: true,
  helper_location_assurance: ' Browser ',
}
const build = (change: object = {}, viewerUserId: unknown = OWNER) =>
  buildRoadsideContext({ request: { ...driving, ...change }, viewerUserId, nowMs: NOW })

it.each([
  [' Accepted ', 'accepted', 'roadside.status.accepted'],
  ['lost', 'unknown', 'roadside.status.unknown'],
  ['constructor', 'unknown', 'roadside.status.unknown'],
  [undefined, 'unknown', 'roadside.status.unknown'],
])('reads the status %j as %s', (status, code, labelKey) =>
  expect(build({ status }).status).toMatchObject({ code, labelKey }),
)

it.each([
  ['owner', OWNER, {}],
  ['helper', HELPER, {}],
  ['owner', OWNER, { user_id: null, user: { id: OWNER } }],
  ['owner', 7, { user_id: '7' }],
  ['participant', 'olga', {}],
  ['participant', OWNER, { helper_id: OWNER }],
  ['participant', null, {}],
])('is for the %s: %j with %j', (role, viewer, change) => expect(build(change, viewer).role).toBe(role))

it.each([
  [{}, { kind: 'minutes', minutes: 7 }, 3.1],
  [{ en_route_eta: 0 }, { kind: 'nearby', minutes: 0 }, 3.1],
  [{ en_route_eta: 179.9 }, { kind: 'minutes', minutes: 180 }, 3.1],
  [{ en_route_eta: 180.1 }, { kind: 'unavailable' }, 3.1],
  [{ en_route_eta: ' 12 ' }, { kind: 'minutes', minutes: 12 }, 3.1],
  [{ en_route_eta: '1e1' }, { kind: 'unavailable' }, 3.1],
  // The first one that is there decides.
  [{ en_route_eta: null, helper_eta_minutes: 5 }, { kind: 'unavailable' }, 3.1],
  [{ en_route_eta: undefined, helper_eta_minutes: 5 }, { kind: 'minutes', minutes: 5 }, 3.1],
  [{ status: 'active' }, { kind: 'unavailable' }, null],
  [{ en_route_started_at: '2020-01-01' }, { kind: 'unavailable' }, null],
  [{ notified_helper_arrived: true }, { kind: 'nearby' }, null],
  [{ notified_helper_arrived: true, en_route: false }, { kind: 'unavailable' }, null],
])('with %j the helper comes in %j', (change, eta, km) => {
  const context = build(change)
  expect(context.eta).toMatchObject(eta)
  expect(context.distanceKm).toBe(km)
})

it.each([
  [{}, 'verified', 20],
  [{ helper_location_updated: ago(120_000) }, 'verified', 120],
  [{ helper_location_updated: ago(120_001) }, 'stale', 120],
  [{ helper_location_updated: ago(-9000) }, 'verified', 0],
  [{ helper_location_updated: ago(-11_000) }, 'unverified', null],
  [{ helper_location_updated: '2026-12-24T20:00:00' }, 'unverified', null],
  [{ helper_location_verified: 'true' }, 'unverified', 20],
  [{ helper_location_assurance: 'guessed' }, 'unverified', 20],
  [{ helper_last_lon: undefined, helper_lat: 54, helper_lon: 20 }, 'unavailable', null],
  [{ helper_last_lat: 91 }, 'unavailable', null],
])('with %j the position is %s', (change, state, ageSeconds) =>
  expect(build(change).location).toMatchObject({ state, ageSeconds }),
)

it.each([
  { helper_lat: 54.7, helper_lon: 20.5, eta_minutes: 7, distance_km: 3.1 },
  { helper_latitude: 54.7, helper_longitude: 20.5, helper_eta_minutes: '7', helper_distance_km: '3.1' },
])('hears of the way from a record of the service with %j', way => {
  const id = '6f1d2a52-8d5c-4b1e-9f3a-0a1b2c3d4e5f'
  const record = { id, status: 'in_progress', lat: 54.6, lon: 20.4, en_route: true, ...way }
  expect(buildRoadsideContext({ request: readRoadsideRequest(record) })).toMatchObject({
    destination: { latitude: 54.6, longitude: 20.4 },
    location: { latitude: 54.7, longitude: 20.5 },
    eta: { minutes: 7 },
    distanceKm: 3.1,
  })
})

const offered = (actions: RoadsideActions) =>
  Object.entries(actions).flatMap(([name, isOffered]) => (isOffered ? name : []))

it.each([
  [OWNER, {}, ['canCall', 'canOpenMap', 'canFocusHelper', 'canComplete']],
  [OWNER, { helper_location_updated: ago(200_000) }, ['canCall', 'canComplete']],
  [OWNER, { status: 'completed', userHasRated: false }, ['canRate']],
  [OWNER, { status: 'completed' }, []],
  [HELPER, { status: 'completed', userHasRated: false }, []],
  [HELPER, { en_route: false }, ['canCall', 'canStartEnRoute', 'canMarkDone']],
  [HELPER, {}, ['canCall', 'canOpenNavigator', 'canMarkDone']],
  [HELPER, { latitude: null }, ['canCall', 'canMarkDone']],
  // A help may end without a drive: none is to be begun after it.
  [HELPER, { en_route: false, helper_marked_done: true }, ['canCall']],
  [HELPER, { en_route: false, notified_helper_arrived: true }, ['canCall', 'canMarkDone']],
  ['olga', {}, []],
])('offers %s with %j: %j', (viewer, change, actions) =>
  expect(offered(build(change, viewer).actions)).toEqual(actions),
)

it('knows nothing of no request, and never changes', () => {
  const context = buildRoadsideContext({ request: null, viewerUserId: OWNER })
  expect(context).toMatchObject({ role: 'participant', status: { code: 'unknown' }, helper: { id: null } })
  expect(offered(context.actions)).toEqual([])
  expect(Object.values(context).every(Object.isFrozen)).toBe(true)
})
