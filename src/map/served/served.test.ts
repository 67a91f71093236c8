import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { useNavigatorStore } from '@/navigation/session/navigatorStore'
import type { HelpRequest } from '@/requests/helpRequest'
import { handOverNavigationTarget } from '@/requests/steps/navigationTarget'
import { useAuthStore } from '@/server/auth/authStore'
import { useToast } from '@/shell/toasts/useToast'
import { servedRequestPresentation } from './servedRequestPresentation'
import { useServedRequest, type ServedRequestState } from './useServedRequest'
import { useServedRequestSync } from './useServedRequestSync'
import { useServedSteps } from './useServedSteps'

const live = vi.hoisted(() => ({}) as Record<string, (event?: object) => void>)
vi.mock('@/server/live/useSocketEvents', () => ({
  useSocketEvents(handlers: typeof live) {
    for (const [event, hear] of Object.entries(handlers)) {
      const others = live[event]
      live[event] = told => (others?.(told), hear(told))
    }
  },
}))
const service = vi.hoisted(() => ({
  takeRouteStep: vi.fn(),
  resumePositions: vi.fn(),
  isDrivenElsewhere: () => false,
  fetchHelpedRequests: vi.fn(),
  getHelpRequest: vi.fn(),
}))
vi.mock('@/server/api/apiService', () => ({ apiService: service }))
vi.mock('@/requests/steps/routeSteps', () => service)
vi.mock('@/requests/steps/ownDrive', () => service)
vi.mock('@/requests/fetchHelpedRequests', () => service)
const speak = vi.hoisted(() => vi.fn())
vi.mock('@/navigation/voice/speaker', () => ({ speak }))

const ID = '6f1c1f0e-1d1f-4a52-9d8a-0f5b5a1c0001'
const request = { id: ID, problem_type: 'tire', latitude: 54.71, longitude: 20.51 } as HelpRequest
const place = { lat: 54.71, lon: 20.51 }
const signIn = (id: string) => useAuthStore().$patch({ user: { id } as never })

const map = {
  flyTo: vi.fn(),
  startNavigationToClient: vi.fn(async () => {
    useNavigatorStore().startNavigation(place, 'Анна', ID)
    return true
  }),
  stopNavigation: vi.fn(() => useNavigatorStore().stopNavigation()),
}
let scope: EffectScope
let served: ServedRequestState
let steps: ReturnType<typeof useServedSteps>
let helped: ReturnType<typeof useServedRequestSync>
async function openMap() {
  for (const event in live) delete live[event]
  scope = effectScope()
  scope.run(() => {
    served = useServedRequest(Promise.resolve(map))
    steps = useServedSteps(served)
    helped = useServedRequestSync(served)
  })
  await vi.advanceTimersByTimeAsync(500)
}
const seen = () => ({
  request: served.request.value?.id,
  isShown: served.isShown.value,
  isNavigating: served.isNavigating.value,
  isArrivalOpen: steps.isArrivalOpen.value,
})
const DRIVING = { request: ID, isShown: true, isNavigating: true, isArrivalOpen: false }
const NOTHING = { request: undefined, isShown: false, isNavigating: false, isArrivalOpen: false }
const said = () => useToast().toasts.value.map(({ message }) => message)

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  sessionStorage.clear()
  setActivePinia(createPinia())
  useNavigatorStore().stopNavigation()
  useToast().clearAll()
  signIn('igor')
  const driving = { ...request, status: 'in_progress', en_route: true }
  service.fetchHelpedRequests.mockResolvedValue([driving])
  return () => {
    scope.stop()
    vi.useRealTimers()
  }
})

it('guides to a request that was handed over, once and for the same person', async () => {
  handOverNavigationTarget(request)
  await openMap()
  expect(seen()).toEqual(DRIVING)

  service.fetchHelpedRequests.mockResolvedValue([])
  scope.stop()
  useNavigatorStore().stopNavigation()
  await openMap()
  expect(seen()).toEqual(NOTHING)

  scope.stop()
  handOverNavigationTarget(request)
  signIn('olga')
  await openMap()
  expect(seen()).toEqual(NOTHING)
  expect(sessionStorage).toHaveLength(0)
})

it('shows the card of the drive after a reload, also before the navigation goes on', async () => {
  await openMap()
  expect(service.resumePositions).toHaveBeenCalledWith(ID)
  useNavigatorStore().startNavigation(place, 'Анна')
  expect(seen()).toEqual({ ...DRIVING, isNavigating: false })
  await map.startNavigationToClient()
  await vi.advanceTimersByTimeAsync(0)
  expect(seen()).toEqual(DRIVING)
})

it('shows of two helps the one to whom the way leads, once they know that somebody comes', async () => {
  const OTHER = '6f1c1f0e-1d1f-4a52-9d8a-0f5b5a1c0002'
  const driving = { ...request, status: 'in_progress', en_route: true }
  for (const [other, shown] of [
    [{ ...driving, id: OTHER }, OTHER],
    [{ ...request, id: OTHER, status: 'accepted' }, undefined],
  ] as const) {
    service.fetchHelpedRequests.mockResolvedValue([driving, other])
    await openMap()
    expect(seen().request).toBe(ID)
    useNavigatorStore().startNavigation(place, 'Ольга', OTHER)
    await vi.advanceTimersByTimeAsync(0)
    expect(seen().request).toBe(shown)
    scope.stop()
    useNavigatorStore().stopNavigation()
  }
})

it('shows the drive at home, too, and sends no position from there', async () => {
  vi.spyOn(service, 'isDrivenElsewhere').mockReturnValue(true as never)
  await openMap()
  expect(seen()).toMatchObject({ request: ID, isShown: true })
  expect(service.resumePositions).not.toHaveBeenCalled()
})

it('keeps the card when there is no way, so that somebody can ask for it again', async () => {
  map.startNavigationToClient.mockResolvedValueOnce(false)
  handOverNavigationTarget(request)
  await openMap()
  expect(seen()).toEqual({ ...DRIVING, isNavigating: false })
  await served.showRoute()
  expect(seen()).toEqual(DRIVING)
})

it.each([
  ['the live connection tells', () => live['helpRequest:cancelled']!({ helpRequestId: ID }), []],
  [
    'nobody could hear',
    () => (service.fetchHelpedRequests.mockResolvedValue([]), live['socket:connected']!()),
    ['По этой заявке ехать больше не нужно'],
  ],
])('ends with the request when %s of it', async (_, tell, written) => {
  handOverNavigationTarget(request)
  await openMap()
  live['helpRequest:cancelled']!({ helpRequestId: 'another' })
  expect(seen()).toEqual(DRIVING)
  tell()
  await vi.advanceTimersByTimeAsync(500)
  expect(seen()).toMatchObject({ request: undefined, isShown: false })
  expect(said()).toEqual(written)
  expect(speak).toHaveBeenCalledExactlyOnceWith('По этой заявке ехать больше не нужно')
})

it('knows whom the helper helps, from the acceptance until it is over', async () => {
  const help = (fields: object) => [{ ...request, ...fields }]
  const ids = () => helped.value.map(({ id }) => id)
  service.fetchHelpedRequests.mockResolvedValue([])
  await openMap()
  expect(ids()).toEqual([])
  service.fetchHelpedRequests.mockResolvedValue(help({ status: 'accepted' }))
  live['response_accepted']!()
  await vi.advanceTimersByTimeAsync(500)
  expect(ids()).toEqual([ID])

  scope.stop()
  service.fetchHelpedRequests.mockResolvedValue(
    help({ status: 'in_progress', notified_helper_arrived: true }),
  )
  await openMap()
  expect(ids()).toEqual([ID])
  live['helpRequest:completed']!({ helpRequestId: ID })
  expect(ids()).toEqual([])
})

it.each([
  ['reported', async () => void live['helper:arrived_self']!({ helpRequestId: ID }), []],
  ['not reported', () => Promise.reject(new Error()), ['Не удалось отметить прибытие']],
])('an arrival ends the navigation, %s', async (_, answer, words) => {
  service.takeRouteStep.mockImplementation(answer)
  handOverNavigationTarget(request)
  await openMap()
  await steps.markArrived()
  expect(seen()).toEqual({ ...NOTHING, request: ID, isArrivalOpen: true })
  expect(map.stopNavigation).toHaveBeenCalledOnce()
  expect(said()).toEqual(words)
})

it('leads nobody on from an arrival at a request that was called off without a word', async () => {
  service.takeRouteStep.mockRejectedValue({ response: { status: 409 } })
  service.getHelpRequest.mockResolvedValue({ success: true, data: { ...request, status: 'cancelled' } })
  handOverNavigationTarget(request)
  await openMap()
  await steps.markArrived()
  expect(seen()).toEqual(NOTHING)
  expect(said()).toEqual(['По этой заявке ехать больше не нужно'])
})

it('cuts an address of more than 40 characters', () => {
  const address = 'x'.repeat(40)
  expect(servedRequestPresentation({ ...request, address }).address).toBe(address)
  expect(servedRequestPresentation({ ...request, address: `${address}y` }).address).toBe(`${address}...`)
})
