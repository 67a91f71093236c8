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

it('loses no response that comes while the list from before is on its way', async () => {
  setActivePinia(createPinia())
  useAuthStore().user = { id: 'anna' } as never
  vi.spyOn(apiService, 'markRequestNotificationsRead').mockResolvedValue({})
  vi.spyOn(apiService, 'getHelpRequest').mockResolvedValue({ success: true, data: { user_id: 'anna' } })
  const offer = { id: 'offer', status: 'pending' }
  vi.spyOn(apiService, 'getResponsesForRequest')
    .mockImplementationOnce(async () => {
      live.new_response!(offer)
      return { responses: [] }
    })
    .mockResolvedValue({ responses: [offer] })

  const { responses, state } = effectScope().run(() => useRequestResponses('request'))!
  await vi.waitFor(() => expect(state.value).toBe('ready'), 3000)
  expect(responses.value).toEqual([offer])
})
