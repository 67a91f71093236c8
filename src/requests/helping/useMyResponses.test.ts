import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { useToast } from '@/shell/toasts/useToast'
import { useMyResponses } from './useMyResponses'

const live = vi.hoisted(() => ({}) as Record<string, (event: object) => void>)
vi.mock('@/server/live/useSocketEvents', () => ({
  useSocketEvents: (handlers: object) => Object.assign(live, handlers),
}))

const id = (end: number) => `00000000-0000-4000-8000-00000000000${end}`
const [ME, ANNA, REQUEST, OFFER] = [1, 2, 3, 4].map(id)

function answer(status: string, requestStatus = 'active') {
  const helpRequest = { id: REQUEST, status: requestStatus, user_id: ANNA, problem_type: 'tire' }
  const offer = { id: OFFER, helper_id: ME, status, help_request_id: REQUEST, helpRequest }
  vi.spyOn(apiService, 'getMyResponses').mockResolvedValue({ success: true, data: [offer] })
}

async function open(status: string, requestStatus: string) {
  answer(status, requestStatus)
  const list = effectScope().run(useMyResponses)!
  await vi.waitFor(() => expect(list.responses.value).toHaveLength(1))
  return list
}

beforeEach(() => {
  setActivePinia(createPinia())
  useAuthStore().user = { id: ME } as never
  useToast().clearAll()
})

it.each([
  ['response_accepted', 'pending', 'active', ['accepted', 'accepted'], 'Ваш отклик принят!'],
  ['response_rejected', 'pending', 'active', ['rejected', 'active'], 'Уже нашли'],
  // The same news once more, long after
  ['response_accepted', 'accepted', 'completed', ['accepted', 'completed'], 'Ваш отклик принят!'],
])('hears %s of a response that is %s to a request that is %s', async (event, was, request, is, words) => {
  const response = (await open(was, request)).find(OFFER)!
  live[event]!({ responseId: OFFER, reason: 'Уже нашли' })
  expect([response.status, response.helpRequest.status]).toEqual(is)
  expect(useToast().toasts.value.at(-1)?.message).toContain(words)
})

it('asks about a response that was made on another device, and believes no broken news', async () => {
  const response = (await open('pending', 'active')).find(OFFER)!
  const ask = vi.mocked(apiService.getMyResponses).mockClear()
  live.response_accepted!({ responseId: OFFER, response: { id: REQUEST } })
  live.response_accepted!({ responseId: REQUEST })
  await vi.waitFor(() => expect(ask).toHaveBeenCalledOnce())
  expect(response.status).toBe('pending')
  expect(useToast().toasts.value).toEqual([])
})

it('shows an offer that was taken back only when it is made anew', async () => {
  const { responses, remove, reload } = await open('pending', 'active')
  remove(responses.value[0]!.id)
  answer('cancelled')
  await reload()
  expect(responses.value).toEqual([])
  answer('pending')
  await reload()
  expect(responses.value).toHaveLength(1)
})
