import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { useRequestResponses } from './useRequestResponses'

const live = vi.hoisted(() => ({}) as Record<string, (event: object) => void>)
vi.mock('@/server/live/useSocketEvents', () => ({
  useSocketEvents: (handlers: object) => Object.assign(live, handlers),
}))

const offer = { id: 'offer', status: 'pending' }

it.each([
  ['comes', 'new_response'],
  ['may have come unheard', 'socket:connected'],
])('loses no response that %s while the list from before is on its way', async (_, event) => {
  setActivePinia(createPinia())
  useAuthStore().user = { id: 'anna' } as never
  vi.spyOn(apiService, 'markRequestNotificationsRead').mockResolvedValue({})
  vi.spyOn(apiService, 'getHelpRequest').mockResolvedValue({ success: true, data: { user_id: 'anna' } })
  const getResponses = vi
    .spyOn(apiService, 'getResponsesForRequest')
    .mockReset()
    .mockImplementationOnce(async () => {
      live[event]!(offer)
      return { responses: [] }
    })
    .mockResolvedValue({ responses: [offer] })

  const { responses, state } = effectScope().run(() => useRequestResponses('request'))!
  await vi.waitFor(() => expect([getResponses.mock.calls.length, state.value]).toEqual([2, 'ready']), 3000)
  expect(responses.value).toEqual([offer])
})
