import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { subscribeNotificationRefresh } from '@/accounts/notifications/notificationChannel'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { useRequestResponses } from './useRequestResponses'

const live = vi.hoisted(() => ({}) as Record<string, (event: object) => void>)
vi.mock('@/server/live/useSocketEvents', () => ({
  useSocketEvents: (handlers: object) => Object.assign(live, handlers),
}))

const [ANNA, REQUEST, OFFER, IGOR] = [1, 2, 3, 4].map(end => `00000000-0000-4000-8000-00000000000${end}`)
const offer = { id: OFFER, helper_id: IGOR, status: 'pending' }

beforeEach(() => {
  setActivePinia(createPinia())
  useAuthStore().user = { id: ANNA } as never
  vi.spyOn(apiService, 'markRequestNotificationsRead').mockResolvedValue({})
  vi.spyOn(apiService, 'getHelpRequest').mockResolvedValue({
    success: true,
    data: { id: REQUEST, user_id: ANNA },
  })
})
const open = () => effectScope().run(() => useRequestResponses(REQUEST!))!

it.each([
  ['comes', 'new_response'],
  ['may have come unheard', 'socket:connected'],
])('loses no response that %s while the list from before is on its way', async (_, event) => {
  const getResponses = vi
    .spyOn(apiService, 'getResponsesForRequest')
    .mockReset()
    .mockImplementationOnce(async () => {
      live[event]!(offer)
      return { responses: [] }
    })
    .mockResolvedValue({ responses: [offer] })

  const { responses, state } = open()
  await vi.waitFor(() => expect([getResponses.mock.calls.length, state.value]).toEqual([2, 'ready']), 3000)
  expect(responses.value).toEqual([offer])
})

it.each([
  ['shows nobody an offer for a request that has been deleted', 404, [undefined, [], 'ready']],
  ['keeps a request in sight that is refused for another reason', 400, [REQUEST, [offer], 'error']],
])('%s', async (_, status, shown) => {
  vi.spyOn(apiService, 'getResponsesForRequest')
    .mockReset()
    .mockResolvedValue({ responses: [offer] })
  const { request, responses, isOwner, state } = open()
  await vi.waitFor(() => expect([isOwner.value, state.value]).toEqual([true, 'ready']), 3000)
  vi.spyOn(apiService, 'getHelpRequest').mockRejectedValue(createHttpError(status, {}))
  live['helpRequest:cancelled']!({ helpRequestId: REQUEST })
  await vi.waitFor(() => expect([request.value?.id, responses.value, state.value]).toEqual(shown), 3000)
})

it('tells no helper that nobody is needed while it can’t tell whether they have been chosen', async () => {
  const data = { id: REQUEST, user_id: ANNA, status: 'accepted', helper_id: IGOR }
  vi.spyOn(apiService, 'getHelpRequest').mockResolvedValue({ success: true, data })
  vi.spyOn(apiService, 'getMyResponses').mockRejectedValue(createHttpError(500, {}))
  useAuthStore().user = { id: IGOR } as never
  const { request, state } = open()
  await vi.waitFor(() => expect(state.value).toBe('error'))
  expect(request.value).toBeUndefined()
})

it('offers nobody to choose once a request has ended', async () => {
  vi.spyOn(apiService, 'getResponsesForRequest')
    .mockReset()
    .mockResolvedValue({ responses: [offer] })
  const { responses } = open()
  await vi.waitFor(() => expect(responses.value).toEqual([offer]), 3000)
  const data = { id: REQUEST, user_id: ANNA, status: 'expired' }
  vi.spyOn(apiService, 'getHelpRequest').mockResolvedValue({ success: true, data })
  live['helpRequest:expired']!({ helpRequestId: REQUEST })
  await vi.waitFor(() => expect(responses.value).toEqual([{ ...offer, status: 'rejected' }]), 3000)
})

it('lets the bell forget what it told of the request that is looked at', async () => {
  vi.spyOn(apiService, 'getResponsesForRequest').mockReset().mockResolvedValue({ responses: [] })
  const hear = vi.fn()
  const unsubscribe = subscribeNotificationRefresh(hear)
  open()
  await vi.waitFor(() => expect(hear).toHaveBeenCalledWith(expect.objectContaining({ ownerId: ANNA })), 3000)
  unsubscribe()
})
