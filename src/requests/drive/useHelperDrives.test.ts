import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick, shallowRef } from 'vue'
import type { HelpRequest } from '../helpRequest'
import { getSignalForAccuracy } from './helperPosition'
import { useHelperDrives } from './useHelperDrives'

const live = vi.hoisted(() => ({}) as Record<string, (event: object) => void>)
vi.mock('@/server/live/useSocketEvents', () => ({
  useSocketEvents: (handlers: object) => Object.assign(live, handlers),
}))

const onTheWay = (news: object = {}) =>
  ({ id: '42', status: 'in_progress', helper: {}, en_route: true, ...news }) as HelpRequest

const requests = shallowRef<HelpRequest[]>([])
let driveOf: ReturnType<typeof useHelperDrives>['driveOf']
const shown = () => driveOf(requests.value[0]!)
const hear = (event: string, news: object = {}) => live[event]!({ helpRequestId: 42, ...news })
const reload = async (news: object) => {
  requests.value = [onTheWay(news)]
  await nextTick()
}

beforeEach(() => {
  requests.value = [onTheWay()]
  const scope = effectScope()
  scope.run(() => ({ driveOf } = useHelperDrives(requests)))
  return () => scope.stop()
})

it('shows nothing before there is an estimate or a position', async () => {
  expect(shown()).toBeUndefined()
  hear('helper:location_update', { eta_minutes: '9', distance_km: '6.5' })
  expect(shown()).toMatchObject({ minutes: 9, km: 6.5, startKm: 0 })

  await reload({ en_route_eta: 8, en_route_distance: 5 })
  expect(shown()).toMatchObject({ minutes: 8, km: 5, startKm: 5 })
})

it('keeps what an update leaves out, and believes no list that says the same as before', async () => {
  const estimate = { en_route_eta: 9, en_route_distance: 6 }
  await reload(estimate)
  hear('helper:location_update', { eta_minutes: 4, distance_km: 2.7 })
  hear('helper:location_update', { latitude: 54.7, longitude: 20.5, eta_minutes: '', distance_km: -1 })
  await reload(estimate)
  expect(shown()).toMatchObject({ minutes: 4, km: 2.7, startKm: 6, position: { lat: 54.7, lon: 20.5 } })
})

it('follows a helper by the list alone where there is no live connection', async () => {
  const located = (minute: string, lat: number, km: number) => ({
    ...{ en_route_eta: km * 2, en_route_distance: km, helper_location_accuracy: 12 },
    ...{
      helper_last_lat: lat,
      helper_last_lon: 20.5,
      helper_location_updated: `2026-01-02T10:0${minute}:00Z`,
    },
  })
  for (const [minute, lat, km] of [
    ['1', 54.75, 6],
    ['2', 54.72, 3],
  ] as const) {
    await reload(located(minute, lat, km))
    const updatedAt = Date.parse(`2026-01-02T10:0${minute}:00Z`)
    expect(shown()).toMatchObject({ km, position: { lat, lon: 20.5 }, accuracy: 12, updatedAt })
  }
})

it.each([{ last_location_updated: Date.parse('2026-01-02T10:00:00Z') / 1000 }, {}])(
  'begins where the request has the helper, whichever way it tells when that was: %j',
  async time => {
    const helper = { last_location_lat: 54.7, last_location_lon: 20.5, ...time }
    await reload({ en_route_eta: 9, helper })
    expect(shown()).toMatchObject({ position: { lat: 54.7, lon: 20.5 } })
  },
)

it('ends with the arrival; only a new position shows that the drive goes on', async () => {
  await reload({ en_route_eta: 9 })
  hear('helper:arrived')
  expect(shown()).toBeUndefined()
  await reload({ en_route_eta: 1, notified_helper_arrived: true })
  expect(shown()).toBeUndefined()
  hear('helper:location_update', { eta_minutes: 2 })
  expect(shown()).toMatchObject({ minutes: 2 })
})

it('shows nobody of last night, though the service goes on telling where they are', async () => {
  await reload({ en_route_started_at: '2026-01-02T10:00:00Z' })
  hear('helper:location_update', { eta_minutes: 2 })
  expect(shown()).toBeUndefined()
})

const at = (second: number, latitude: unknown, news: object = {}) => ({
  ...{ latitude, longitude: 20.5, timestamp: Date.parse('2026-01-02T10:00:00Z') + second * 1000 },
  ...news,
})

it.each([
  ['older', at(1, 54.9)],
  ['forged', at(3, 54.9, { isSpoofed: true })],
  ['suspicious', at(3, 54.9, { warningPoints: 50 })],
  ['no place', at(3, 0, { longitude: 0 })],
  ['no number', at(3, 'x')],
])('stays where the helper was when a position is %s', (_, position) => {
  for (const road of ['helper:location_update', 'request_helper:location']) {
    hear('helper:location_update', at(2, 54.7))
    hear(road, position)
    expect(shown()).toMatchObject({ position: { lat: 54.7, lon: 20.5 } })
  }
})

it('estimates the way by itself only once the service no longer does', async () => {
  vi.useFakeTimers()
  await reload({ latitude: 54.7, longitude: 20.5 })
  hear('helper:location_update', at(0, 54.9, { eta_minutes: 40, distance_km: 30 }))
  hear('request_helper:location', at(1, 54.89))
  expect(shown()).toMatchObject({ km: 30, minutes: 40, position: { lat: 54.89 } })
  hear('helper:location_update', at(0.5, 54.9, { eta_minutes: 39, distance_km: 29 }))
  expect(shown()).toMatchObject({ km: 29, minutes: 39, position: { lat: 54.89 } })
  vi.advanceTimersByTime(10_000)
  hear('request_helper:location', at(11, 54.79))
  expect(shown()).toMatchObject({ km: 10, minutes: 15 })
  vi.useRealTimers()
})

it.each([
  [5, 'Отлично'],
  [16, 'Средне'],
  [200, 'Слабо'],
  [201, 'Плохо'],
])('calls a position exact to %i metres %s', (accuracy, label) =>
  expect(getSignalForAccuracy(accuracy).label).toBe(label),
)
