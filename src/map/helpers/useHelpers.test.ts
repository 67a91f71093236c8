import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useHelpers } from './useHelpers'

const live = vi.hoisted(() => ({}) as Record<string, (event: unknown) => void>)
vi.mock('@/server/live/useSocketEvents', () => ({
  useSocketEvents: (handlers: object) => Object.assign(live, handlers),
}))
vi.mock('@/server/auth/authStore', () => ({
  useAuthStore: () => ({ user: { id: 'anna', email: 'a@x.example' } }),
}))
const service = vi.hoisted(() => ({ getAvailableHelpers: vi.fn() }))
vi.mock('@/server/api/apiService', () => ({ apiService: service }))

const entry = (id: string, news: object = {}) => ({
  id,
  last_location_lat: 54.7,
  last_location_lon: 20.5,
  ...news,
})
const hear = (event: string, helperId: string, news: object = {}) =>
  live[event]!({ helperId, latitude: 54.71, longitude: 20.5, timestamp: Date.now(), ...news })

let map: ReturnType<typeof useHelpers>
let answer: (entries: object[]) => void
const shown = async () => {
  await vi.advanceTimersByTimeAsync(20)
  return map.helpers.value.map(({ id }) => id)
}

beforeEach(() => {
  vi.useFakeTimers()
  service.getAvailableHelpers
    .mockReset()
    .mockImplementation(
      () => new Promise(resolve => (answer = helpers => resolve({ success: true, helpers }))),
    )
  const scope = effectScope()
  scope.run(() => (map = useHelpers(() => ({}))))
  return () => {
    scope.stop()
    vi.useRealTimers()
  }
})

async function list(...entries: object[]) {
  const loaded = map.load()
  answer(entries)
  expect(await loaded).toBe('ready')
}

it('shows all who are listed with a place, except oneself', async () => {
  await list(
    entry('igor'),
    entry('anna'),
    entry('me too', { email: 'a@x.example' }),
    entry('lost', { last_location_lat: 91 }),
  )
  expect(await shown()).toEqual(['igor'])
  await list()
  expect([await shown(), map.state.value]).toEqual([[], 'empty'])
})

it('asks once more for all who ask meanwhile', async () => {
  const loaded = map.load()
  expect([await map.load(), await map.load()]).toEqual(['busy', 'busy'])
  const latest = map.latest()
  answer([])
  expect([await loaded, await latest]).toEqual(['ready', 'ready'])
  await vi.advanceTimersByTimeAsync(5_000)
  expect(service.getAvailableHelpers).toHaveBeenCalledTimes(2)
})

it('keeps out who has hidden while the list was on its way', async () => {
  await list(entry('igor'))
  const loaded = map.load()
  hear('map:helper_hidden', 'igor')
  answer([entry('igor')])
  await loaded
  expect(await shown()).toEqual([])
  await list(entry('igor'))
  expect(await shown()).toEqual(['igor'])
})

it('asks for the list when a stranger comes into sight, but not at every step of theirs, nor of one’s own', async () => {
  const asked = async () => {
    await vi.advanceTimersByTimeAsync(1_000)
    return service.getAvailableHelpers.mock.calls.length
  }
  hear('helpers:position_update', 'anna')
  hear('helpers:position_update', 'far away', { latitude: 0, longitude: 0 })
  expect(await asked()).toBe(0)
  for (let step = 0; step < 10; step++) hear('helpers:position_update', 'far away')
  expect(await asked()).toBe(1)
  answer([])
  hear('helpers:position_update', 'far away')
  expect(await asked()).toBe(1)
})

it('keeps those in sight when a load fails, and says so only when there are none', async () => {
  service.getAvailableHelpers.mockRejectedValueOnce(new Error('no network'))
  expect([await map.load(), map.state.value]).toEqual(['error', 'error'])
  await list(entry('igor'))
  service.getAvailableHelpers.mockResolvedValueOnce({ success: false })
  expect([await map.load(), map.state.value]).toEqual(['error', 'ready'])
  expect(await shown()).toEqual(['igor'])
})

it('shows a thousand news between two pictures once', async () => {
  await list(entry('igor'))
  await shown()
  const before = map.helpers.value
  for (let ms = 1; ms <= 1_000; ms++) hear('helpers:position_update', 'igor', { timestamp: Date.now() + ms })
  expect(map.helpers.value).toBe(before)
  await shown()
  expect(map.helpers.value[0]!.place.lat).toBe(54.71)
})
