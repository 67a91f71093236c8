import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick, shallowRef, type EffectScope } from 'vue'
import type { LocationFix } from '@/location/locationFix'
import { smartGeolocation } from '@/location/smartGeolocation'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { API_CONNECTIVITY_SUCCESS_EVENT } from '@/server/connectivity'
import { guidedTo, isNavigating } from '@/shell/root/presence'
import { isTyping } from '@/shell/recovery/typing'
import { useToast } from '@/shell/toasts/useToast'
import { at, testRoute } from '../testRoute'
import { buildRouteAlternatives } from '../routing/buildRoutes'
import { useNavigator } from './useNavigator'
import { labelRoutes } from './useRoutePreview'
import type { LinkedRequest } from './useRequestEndWatch'

const live = vi.hoisted(() => ({}) as Record<string, (event: object) => void>)
vi.mock('@/server/live/useSocketEvents', () => ({
  useSocketEvents: (handlers: object) => Object.assign(live, handlers),
}))
vi.mock('../routing/buildRoutes')

const REQUEST = '6f1c1f0e-1d1f-4a52-9d8a-0f5b5a1c0001'
const HELPER = '6f1c1f0e-1d1f-4a52-9d8a-0f5b5a1c0002'

const placeAt = (east: number, north: number) => {
  const [lat, lon] = at(east, north)
  return { lat, lon }
}
const measured = (east: number, more: Partial<LocationFix> = {}): LocationFix => ({
  ...placeAt(east, 0),
  ...{ accuracy: 8, speed: 12, heading: 90, source: 'gps', confidence: 90, timestamp: Date.now() },
  ...more,
})
const destination = placeAt(1000, 0)
const route = testRoute([at(0, 0), at(500, 0), at(1000, 0)])

const fix = shallowRef<LocationFix | null>(null)
const isPlanning = shallowRef(false)
const requests = shallowRef<readonly LinkedRequest[]>([])
const isServed = vi.fn<(id: string) => boolean>()
const onRequestOver = vi.fn<(id: string) => void>()
let navigator: ReturnType<typeof useNavigator>
let scope: EffectScope

function openMap() {
  scope = effectScope()
  const host = { fix, isPlanning, requests: () => requests.value, isServed, onRequestOver }
  scope.run(() => (navigator = useNavigator(host)))
}
function reload() {
  scope.stop()
  openMap()
}
const signIn = (id: string) =>
  useAuthStore().$patch({ user: { id } as never, token: 'token', authBootstrapState: 'verified' })
const serve = (more: object = {}) =>
  vi.spyOn(apiService, 'getHelpRequest').mockResolvedValue({
    success: true,
    data: { id: REQUEST, status: 'accepted', helper_id: HELPER, ...more },
  } as never)
const failWith = (status: number) =>
  vi.spyOn(apiService, 'getHelpRequest').mockRejectedValue({ response: { status } })

const driveToRequest = (options?: { isAsked: boolean }) =>
  navigator.startNavigationToClient({ id: REQUEST, problem_type: 'battery' }, destination, options)
const isKept = () => localStorage.getItem('kivrel:navigation-session-snapshot:v1') !== null
const messages = () => useToast().toasts.value.map(({ message }) => message)

beforeEach(() => {
  localStorage.clear()
  useToast().clearAll()
  setActivePinia(createPinia())
  signIn(HELPER)
  fix.value = measured(0)
  isPlanning.value = false
  requests.value = []
  isServed.mockReset().mockReturnValue(true)
  onRequestOver.mockClear()
  openMap()
  return () => scope.stop()
})

it('takes the newer of two starts, and changes nothing at a third to the same place', async () => {
  const starts = [
    navigator.startNavigationTo(placeAt(500, 0)),
    navigator.startNavigationTo(destination, 'Дом'),
  ]
  expect(await Promise.all(starts)).toEqual([false, true])
  expect(navigator.drive.value).toEqual({ destination, name: 'Дом', requestId: null })
  expect(isNavigating.value).toBe(true)

  navigator.takeRoute(route)
  const elsewhere = navigator.startNavigationTo(placeAt(500, 0))
  expect(await navigator.startNavigationTo([destination.lat, destination.lon], 'Там')).toBe(true)
  expect(await elsewhere).toBe(false)
  expect(navigator.way.value).toEqual({ route, reason: 'initial' })

  navigator.stopNavigation()
  expect([navigator.drive.value, navigator.way.value, isNavigating.value]).toEqual([null, null, false])
})

it('says why it can’t start', async () => {
  vi.spyOn(smartGeolocation, 'getCurrentPosition').mockRejectedValue(new Error())
  vi.spyOn(smartGeolocation, 'getLocation').mockResolvedValue(null)
  vi.spyOn(smartGeolocation, 'getLastPosition').mockReturnValue(null)
  fix.value = null
  expect(await navigator.startNavigationTo(destination)).toBe(false)
  fix.value = measured(0, { timestamp: Date.now() - 400_000 })
  expect(await navigator.startNavigationTo(destination)).toBe(false)
  expect(messages()).toEqual([
    'Не удалось запустить навигатор. Повторите попытку.',
    'Для маршрута дождитесь точного проверенного сигнала геолокации',
  ])
})

it('waits until a phone’s browser knows more than a rough place', async () => {
  vi.stubGlobal('navigator', { onLine: true, userAgent: '', maxTouchPoints: 5 })
  fix.value = measured(900, { accuracy: 300 })
  const start = navigator.startNavigationTo(destination)
  await flushPromises()
  fix.value = measured(0)
  expect(await start).toBe(true)
  expect(messages()).toEqual([])
  vi.unstubAllGlobals()
})

it('waits so also for visitors, whom the map follows only once they are guided', async () => {
  vi.stubGlobal('navigator', { onLine: true, userAgent: '', maxTouchPoints: 5 })
  fix.value = null
  const rough = measured(900, { accuracy: 300 })
  vi.spyOn(smartGeolocation, 'getCurrentPosition').mockResolvedValue(rough as never)
  const listen = vi.spyOn(smartGeolocation, 'subscribeRealtime').mockResolvedValue(() => {})
  const start = navigator.startNavigationTo(destination)
  await vi.waitFor(() => expect(listen).toHaveBeenCalled())
  listen.mock.lastCall![0](measured(0))
  expect(await start).toBe(true)
  expect(messages()).toEqual([])
  vi.unstubAllGlobals()
})

it('goes on after a reload, wherever the driver is on the route', async () => {
  await navigator.startNavigationTo(destination)
  navigator.takeRoute(route)
  fix.value = measured(600)
  reload()
  await vi.waitFor(() => expect(navigator.drive.value).toMatchObject({ destination }))
  expect(navigator.candidate.value).toMatchObject({
    route: { distance: route.distance },
    currentStepIndex: 1,
    fallbackOnly: true,
  })

  // What has been resumed once can be resumed again while no route can be had.
  navigator.failRoute(new Error())
  expect(messages()).toEqual(['Для перестроения подключитесь к интернету'])
  expect([navigator.drive.value, isKept()]).toEqual([null, true])
})

it('goes on after a reload also in the evening of a long day on the road', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  await navigator.startNavigationTo(destination)
  for (let hour = 0; hour < 9; hour++) {
    vi.setSystemTime(Date.now() + 3_600_000)
    fix.value = measured(100 * hour)
    navigator.takeRoute(route)
  }
  reload()
  await vi.waitFor(() => expect(navigator.drive.value).toMatchObject({ destination }))
  vi.useRealTimers()
})

it('goes on also when somebody asks for the drive first, but not along a way that they have changed', async () => {
  await navigator.startNavigationTo(destination)
  navigator.takeRoute(route)
  reload()
  await navigator.startNavigationTo(destination)
  expect(navigator.candidate.value).toMatchObject({ fallbackOnly: true })

  reload()
  await navigator.startNavigationTo(destination, 'Дом', { routeIndex: 1 })
  expect(navigator.candidate.value).toBeNull()
})

it('keeps the way that was chosen for a driver whose line is cut as they set off', async () => {
  vi.mocked(buildRouteAlternatives).mockResolvedValueOnce([route, { ...route, id: 1, duration: 9000 }])
  await navigator.preview.show({ ...destination, name: 'Дом' })
  navigator.preview.selectedIndex.value = 1
  await navigator.confirmRoute()
  expect(navigator.candidate.value).toMatchObject({ route: { id: 1 }, fallbackOnly: true })
  navigator.failRoute(new Error())
  expect([navigator.drive.value, isKept()]).toEqual([null, false])
})

it('does not go on to a request at which the driver is already', async () => {
  serve()
  await driveToRequest()
  navigator.takeRoute(route)
  serve({ notified_helper_arrived: true })
  reload()
  await vi.waitFor(() => expect(isKept()).toBe(false))
  expect(navigator.drive.value).toBeNull()
})

it('goes on by another road with somebody who is on the way to help, and with anybody else only soon after', async () => {
  serve()
  await driveToRequest()
  navigator.takeRoute(route)
  fix.value = measured(600, placeAt(600, 300))
  reload()
  await vi.waitFor(() => expect(navigator.drive.value).toMatchObject({ requestId: REQUEST }))

  navigator.stopNavigation()
  fix.value = measured(0)
  await navigator.startNavigationTo(destination)
  navigator.takeRoute(route)
  fix.value = measured(900, placeAt(900, 200))
  reload()
  await new Promise(resolve => setTimeout(resolve))
  expect([navigator.drive.value, isKept()], 'has parked beside the way').toEqual([null, true])
  fix.value = measured(600, placeAt(600, 300))
  reload()
  await vi.waitFor(() => expect(navigator.drive.value).toMatchObject({ destination, requestId: null }))

  scope.stop()
  vi.useFakeTimers({ toFake: ['Date'] })
  vi.setSystemTime(Date.now() + 900_000)
  fix.value = measured(600, placeAt(600, 300))
  openMap()
  await new Promise(resolve => setTimeout(resolve))
  expect([navigator.drive.value, isKept()]).toEqual([null, true])
  vi.useRealTimers()
})

it('keeps a route that began at a rough position, once an exact one is known', async () => {
  fix.value = measured(0, { accuracy: 120 })
  await navigator.startNavigationTo(destination)
  navigator.takeRoute(route)
  expect(isKept()).toBe(false)
  fix.value = measured(10)
  await nextTick()
  expect(isKept()).toBe(true)
})

it('waits for an exact position before it goes on', async () => {
  await navigator.startNavigationTo(destination)
  navigator.takeRoute(route)
  fix.value = measured(300, { accuracy: 120 })
  reload()
  await new Promise(resolve => setTimeout(resolve))
  expect(navigator.drive.value).toBeNull()
  fix.value = measured(300)
  await vi.waitFor(() => expect(navigator.drive.value).not.toBeNull())
})

it('does not go on while somebody says where else they want to go', async () => {
  await navigator.startNavigationTo(destination)
  navigator.takeRoute(route)
  fix.value = measured(300, { accuracy: 120 })
  reload()
  await new Promise(resolve => setTimeout(resolve))
  isPlanning.value = true
  fix.value = measured(300)
  await new Promise(resolve => setTimeout(resolve))
  expect(navigator.drive.value).toBeNull()
  isPlanning.value = false
  await vi.waitFor(() => expect(navigator.drive.value).toMatchObject({ destination }))
})

it.each([
  ['somebody is there already', () => (fix.value = measured(990))],
  ['another account has signed in', () => signIn('6f1c1f0e-1d1f-4a52-9d8a-0f5b5a1c0009')],
])('does not go on when %s', async (_, happen) => {
  await navigator.startNavigationTo(destination)
  navigator.takeRoute(route)
  scope.stop()
  happen()
  openMap()
  await vi.waitFor(() => expect(isKept()).toBe(false))
  expect(navigator.drive.value).toBeNull()
})

it.each([
  ['another account signs in', () => signIn('6f1c1f0e-1d1f-4a52-9d8a-0f5b5a1c0009')],
  [
    'the driver signs out',
    () => useAuthStore().$patch({ user: null, token: null, authBootstrapState: 'anonymous' }),
  ],
])('ends when %s', async (_, happen) => {
  await navigator.startNavigationTo(destination)
  navigator.takeRoute(route)
  happen()
  await nextTick()
  expect([navigator.drive.value, isKept()]).toEqual([null, false])
})

it.each([
  ['it is theirs', () => serve(), true],
  ['another helper has it', () => serve({ helper_id: REQUEST }), false],
  ['it is over', () => serve({ status: 'cancelled' }), false],
  ['the service can’t be asked', () => failWith(503), false],
])('drives somebody to a request only if %s', async (_, answer, expected) => {
  answer()
  expect(await driveToRequest()).toBe(expected)
  expect(navigator.drive.value?.requestId).toBe(expected ? REQUEST : undefined)
  if (expected) expect(navigator.drive.value?.name).toBe('Клиент - Сел аккумулятор')
})

it.each([
  ['as its helper', () => driveToRequest()],
  ['from its card', () => navigator.startNavigationTo(destination, 'Анна', { requestId: REQUEST })],
])('drives somebody to a request %s as soon as the sign-in is checked', async (_, start) => {
  serve()
  useAuthStore().$patch({ authBootstrapState: 'checking' })
  const isStarted = start()
  await new Promise(resolve => setTimeout(resolve))
  signIn(HELPER)
  expect(await isStarted).toBe(true)
  expect(messages()).toEqual([])
})

it('leads to the place that the requester has sent, also after a stop and before the sign-in is checked', async () => {
  serve()
  const sent = placeAt(800, 0)
  await navigator.startNavigationTo(sent, 'Геопозиция из чата', { requestId: REQUEST })
  // A stop for petrol on the way.
  await navigator.startNavigationTo(placeAt(500, 0))
  useAuthStore().$patch({ authBootstrapState: 'checking' })
  reload()
  const isStarted = driveToRequest()
  signIn(HELPER)
  expect(await isStarted).toBe(true)
  expect(navigator.drive.value).toMatchObject({ destination: sent })
})

it('says to whoever comes back to the map that nobody waits for them any more', async () => {
  serve()
  await driveToRequest()
  navigator.takeRoute(route)
  serve({ status: 'cancelled' })
  reload()
  await vi.waitFor(() => expect(messages()).toEqual(['Заявку отменили, ехать больше не нужно']))
  expect(isKept()).toBe(false)
})

it('lets a drive begin although somebody asks for one to a request that is over', async () => {
  requests.value = [{ id: REQUEST, status: 'completed' }]
  const isStarted = navigator.startNavigationTo(destination)
  expect(await navigator.startNavigationTo(placeAt(500, 0), 'Анна', { requestId: REQUEST })).toBe(false)
  expect(await isStarted).toBe(true)
})

it('tells one reason why there is no way to a request, and only to whoever asks for it', async () => {
  failWith(503)
  await driveToRequest()
  expect(messages()).toEqual([])
  await driveToRequest({ isAsked: true })
  expect(messages()).toEqual(['Маршрут не удалось восстановить'])

  useToast().clearAll()
  serve()
  fix.value = measured(0, { timestamp: Date.now() - 400_000 })
  vi.spyOn(smartGeolocation, 'getLocation').mockResolvedValue(null)
  await driveToRequest({ isAsked: true })
  expect(messages()).toEqual(['Для маршрута дождитесь точного проверенного сигнала геолокации'])
})

it.each([
  ['is gone', 404, false],
  ['can’t be asked about', 503, true],
])('goes on later or not when its request %s after a reload', async (_, status, kept) => {
  serve()
  await driveToRequest()
  navigator.takeRoute(route)
  const asked = failWith(status)
  reload()
  await vi.waitFor(() => expect(asked).toHaveBeenCalled())
  await new Promise(resolve => setTimeout(resolve))
  expect([navigator.drive.value, isKept()]).toEqual([null, kept])

  serve()
  dispatchEvent(new Event(API_CONNECTIVITY_SUCCESS_EVENT))
  await new Promise(resolve => setTimeout(resolve))
  expect(navigator.drive.value?.requestId).toBe(kept ? REQUEST : undefined)
})

it.each([
  ['the service says so', () => live['helpRequest:cancelled']!({ helpRequestId: REQUEST })],
  ['the list says so', () => (requests.value = [{ id: REQUEST, status: 'completed' }])],
  [
    'it has left the list for another helper',
    async () => {
      requests.value = [{ id: REQUEST, status: 'accepted' }]
      await nextTick()
      serve({ helper_id: REQUEST })
      requests.value = []
    },
  ],
  [
    'the line was cut meanwhile',
    () => {
      serve({ status: 'cancelled' })
      live['socket:connected']!({})
    },
  ],
])('ends with its request, when %s', async (_, happen) => {
  serve()
  await driveToRequest()
  navigator.takeRoute(route)
  await happen()
  await vi.waitFor(() => expect(navigator.drive.value).toBeNull())
  expect(onRequestOver.mock.calls).toEqual([[REQUEST]])
  expect(isKept()).toBe(false)
})

it.each([
  ['its requester gives up', { status: 'cancelled' }, 'Заявку отменили, ехать больше не нужно'],
  ['another helps', { helper_id: REQUEST }, 'Водителю уже помогает другой, ехать больше не нужно'],
  ['it only leaves the list', { status: 'active' }, undefined],
  ['the driver is accepted', {}, undefined],
])('goes on to a request that waits for a helper, until %s', async (_, answer, told) => {
  isServed.mockReturnValue(false)
  requests.value = [{ id: REQUEST, status: 'active' }]
  await navigator.startNavigationTo(destination, 'Анна', { requestId: REQUEST })
  navigator.takeRoute(route)
  const asked = serve(answer)
  requests.value = []
  await vi.waitFor(() => expect(asked).toHaveBeenCalled())
  await new Promise(resolve => setTimeout(resolve))
  expect(navigator.drive.value === null).toBe(Boolean(told))
  expect(messages()).toEqual([told ?? []].flat())

  reload()
  await new Promise(resolve => setTimeout(resolve))
  expect(navigator.drive.value?.requestId, 'after a reload').toBe(told ? undefined : REQUEST)
})

it('says to whom the driver is guided as soon as somebody waits there for their helper', async () => {
  requests.value = [{ id: REQUEST, status: 'active' }]
  await navigator.startNavigationTo(destination, 'Анна', { requestId: REQUEST })
  expect(guidedTo.value).toBeNull()
  // The screen that has handed it over may not have said how it stands.
  for (const status of ['accepted', '']) {
    requests.value = [{ id: REQUEST, status }]
    await nextTick()
    expect(guidedTo.value, status).toBe(REQUEST)
  }
  scope.stop()
  expect(guidedTo.value).toBeNull()
})

it('ends by itself after the arrival', async () => {
  await navigator.startNavigationTo(destination)
  navigator.takeRoute(route)
  vi.useFakeTimers()
  navigator.arrive()
  expect([navigator.arrival.isOpen.value, isKept()]).toEqual([true, false])
  vi.advanceTimersByTime(5000)
  vi.useRealTimers()
  expect([navigator.arrival.isOpen.value, navigator.drive.value]).toEqual([false, null])
})

it.each([
  ['Быстрее', 500],
  ['Лучший', 300],
])('calls a way “%s” that leads around trouble on one of %i s', (label, duration) => {
  const closed = testRoute([at(0, 0), at(1000, 0)], { id: 0, duration, durationWithEvents: 900 })
  const around = testRoute([at(0, 0), at(0, 500), at(1000, 0)], { id: 1, duration: 400 })
  expect(labelRoutes([closed, around]).map(({ label }) => label)).toEqual(['Короче', label])
})

it('compares the ways, and looks them up again without ferries', async () => {
  const ways = [
    testRoute([at(0, 0), at(1000, 0)], { id: 0, duration: 500 }),
    testRoute([at(0, 0), at(0, 500), at(1000, 0)], { id: 1, duration: 400 }),
    testRoute([at(0, 0), at(0, 900), at(1000, 0)], { id: 2, duration: 300, durationWithEvents: 900 }),
  ]
  const build = vi.mocked(buildRouteAlternatives).mockResolvedValue(ways)
  const { preview } = navigator
  await preview.show({ ...destination, name: 'Дом' })
  expect(preview.routes.value.map(({ label }) => label)).toEqual(['Короче', 'Лучший', ''])
  expect(preview.selectedIndex.value).toBe(1)
  expect(isTyping(), 'no reload takes them away').toBe(true)

  build.mockResolvedValue([])
  preview.setAvoidFerries(true)
  await vi.waitFor(() =>
    expect(messages()).toEqual([
      'Без паромов маршрут не найден. Разрешите паромы или выберите другую точку.',
    ]),
  )
  expect(preview.routes.value).toEqual([])
})
