import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { effectScope, nextTick, shallowRef } from 'vue'
import type { LatLon } from '@/lib/parseLatLon'
import type { LocationFix } from '@/location/locationFix'
import { smartGeolocation } from '@/location/smartGeolocation'
import { useRequestNotificationQueue } from '../announcement/useRequestNotificationQueue'
import { useNearbyRequests } from './useNearbyRequests'

const live = vi.hoisted(() => ({}) as Record<string, (event: unknown) => void>)
vi.mock('@/server/live/useSocketEvents', () => ({
  useSocketEvents: (handlers: object) => Object.assign(live, handlers),
}))
vi.mock('@/server/auth/useKnownUser', () => ({ useKnownUser: () => ({ value: { id: id(9) } }) }))
const service = vi.hoisted(() => ({ getHelpRequests: vi.fn() }))
vi.mock('@/server/api/apiService', () => ({ apiService: service }))

const id = (number: number) => `6f1c1f0e-1d1f-4a52-9d8a-0f5b5a1c000${number}`
/** A tenth of a degree is 11 km. */
const request = (number: number, news: object = {}) => ({
  id: id(number),
  user_id: id(8),
  status: 'active',
  latitude: 54 + number / 10,
  longitude: 20.5,
  created_at: `2026-01-02T10:0${number}:00Z`,
  ...news,
})

const ownPlace = shallowRef<LatLon | null>(null)
let isFree = true
const { activeNotification, notifications, clearNotifications } = useRequestNotificationQueue()
let nearby: ReturnType<typeof useNearbyRequests>
async function open(...data: object[]) {
  service.getHelpRequests.mockResolvedValue({ success: true, data })
  const screen = effectScope()
  onTestFinished(() => screen.stop())
  screen.run(
    () =>
      (nearby = useNearbyRequests(
        () => ownPlace.value,
        () => isFree,
      )),
  )
  await vi.waitFor(() => expect(nearby.state.value).toBe('ready'))
}
const listed = () => nearby.nearby.value.map(({ id }) => Number(id.at(-1)))
const ways = () => nearby.nearby.value.map(({ distanceKm }) => distanceKm && Math.round(distanceKm))

beforeEach(() => {
  isFree = true
  ownPlace.value = null
  clearNotifications()
})

it('has the newest first, and the nearest as soon as the place is known', async () => {
  await open(request(3), request(1), request(2), request(4, { latitude: null }))
  expect(listed()).toEqual([3, 2, 1])
  expect(ways()).toEqual([null, null, null])
  ownPlace.value = { lat: 54.149, lon: 20.5 }
  await nextTick()
  expect(listed()).toEqual([1, 2, 3])
  expect(ways()).toEqual([5, 6, 17])

  // Rows don't move with every metre while somebody reads them on the way.
  ownPlace.value = { lat: 54.152, lon: 20.5 }
  await nextTick()
  expect(listed()).toEqual([1, 2, 3])
  await nearby.reload()
  await vi.waitFor(() => expect(listed()).toEqual([2, 1, 3]))
  ownPlace.value = { lat: 54.3, lon: 20.5 }
  await nextTick()
  expect(listed()).toEqual([3, 2, 1])
})

it('goes on from a rough place to the right one, and not back', async () => {
  const last = vi
    .spyOn(smartGeolocation, 'getLastPosition')
    .mockReturnValue({ accuracy: 3000 } as LocationFix)
  await open(request(1), request(3))
  ownPlace.value = { lat: 54.1, lon: 20.5 }
  await nextTick()
  last.mockReturnValue({ accuracy: 12 } as LocationFix)
  ownPlace.value = { lat: 54.21, lon: 20.5 }
  await nextTick()
  expect(listed()).toEqual([3, 1])
  last.mockReturnValue({ accuracy: 3000 } as LocationFix)
  ownPlace.value = { lat: 54.19, lon: 20.5 }
  await nextTick()
  expect(listed()).toEqual([3, 1])
  last.mockRestore()
})

it('offers others to help, by their rating, and never oneself', async () => {
  const rated = (rating: unknown) => ({ user: { id: id(8), rating } })
  await open(request(1, rated(3.9)), request(2, rated('4')), request(3), request(4, { user_id: id(9) }))
  expect(listed()).toEqual([3, 2, 1])
  expect(nearby.all.value).toHaveLength(4)
  nearby.minRating.value = 4
  expect(listed()).toEqual([3, 2])
})

it('announces who asks for help near to where the person is by now', async () => {
  ownPlace.value = { lat: 54.1, lon: 20.5 }
  await open(request(1))
  ownPlace.value = { lat: 54.19, lon: 20.5 }
  const tell = (...told: object[]) =>
    told.forEach(helpRequest => live['helpRequest:created']!({ helpRequest }))
  tell(request(2), request(3), request(4, { latitude: null }), request(5, { status: 'completed' }), {})
  expect(listed()).toEqual([2, 1, 3, 4])
  await nextTick()
  expect(activeNotification.value).toMatchObject({ id: id(2), distanceKm: expect.closeTo(1.1, 1) })
  expect(notifications.value).toEqual([])

  clearNotifications()
  isFree = false
  tell(request(2, { id: id(6) }))
  await nextTick()
  expect(listed()).toContain(6)
  expect(activeNotification.value).toBeNull()
})

it('keeps what it knows of a request when less is told of it anew', async () => {
  await open(request(1, { address: 'Верхнеозёрная' }))
  live['helpRequest:created']!({ helpRequest: { id: id(1), amount: 900 } })
  const known = { latitude: 54.1, address: 'Верхнеозёрная', amount: 900 }
  expect(nearby.nearby.value).toMatchObject([known])
})

it('announces also who has asked while the line was cut, once the place is known', async () => {
  await open(request(1))
  const openAgain = request(0, { latitude: 54.2 })
  const data = [openAgain, request(1), request(2), request(3, { user_id: id(9) })]
  service.getHelpRequests.mockResolvedValue({ success: true, data })
  live['socket:connected']!(undefined)
  await vi.waitFor(() => expect(listed()).toEqual([2, 1, 0]))
  expect(activeNotification.value).toBeNull()
  ownPlace.value = { lat: 54.2, lon: 20.5 }
  await nextTick()
  expect(activeNotification.value).toMatchObject({ id: id(2), distanceKm: 0 })
  expect(notifications.value).toEqual([])
})

it('announces nobody any more who needs no help, and takes back the question that is on show', async () => {
  ownPlace.value = { lat: 54.1, lon: 20.5 }
  await open()
  for (const number of [1, 2, 3]) {
    live['helpRequest:created']!({ helpRequest: request(number, { latitude: 54.1 }) })
  }
  await nextTick()
  live['helpRequest:removed']!({ helpRequestId: id(2) })
  live['helpRequest:statusChanged']!({ helpRequestId: id(1), status: 'accepted' })
  await nextTick()
  expect(activeNotification.value?.id).toBe(id(3))
  expect(notifications.value).toEqual([])

  service.getHelpRequests.mockRejectedValue(new Error('No answer'))
  await nearby.reload()
  await vi.waitFor(() => expect(nearby.state.value).toBe('error'))
  expect(activeNotification.value?.id, 'after a list that has not come').toBe(id(3))
})

it.each([
  ['helpRequest:accepted', {}],
  ['helpRequest:removed', {}],
  ['helpRequest:completed', {}],
  ['helpRequest:cancelled', {}],
  ['helpRequest:expired', {}],
  ['helpRequest:statusChanged', { status: 'accepted' }],
  ['helpRequest:statusChanged', { helpRequest: { status: 'in_progress' } }],
])('lets a request go that is over: %s %o', async (event, told) => {
  await open(request(1), request(2))
  live[event]!({ helpRequestId: id(1), ...told })
  expect(listed()).toEqual([2])
})
