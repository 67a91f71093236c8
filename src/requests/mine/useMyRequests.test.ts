import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { apiService } from '@/server/api/apiService'
import { logger } from '@/server/logger'
import { actionsFor } from './requestActions'
import { useMyRequests } from './useMyRequests'

const live = vi.hoisted(() => ({}) as Record<string, (event?: object) => void>)
vi.mock('@/server/api/apiService', () => ({
  apiService: { getMyRequests: vi.fn(), getRatingStatus: vi.fn() },
}))
vi.mock('@/server/live/useSocketEvents', () => ({
  useSocketEvents: (handlers: object) => Object.assign(live, handlers),
}))

const getMyRequests = vi.mocked(apiService.getMyRequests)
const getRatingStatus = vi.mocked(apiService.getRatingStatus)

const [REQUEST, HELPER, NEW, OLD, UNDATED] = [1, 2, 3, 4, 5].map(
  end => `00000000-0000-4000-8000-00000000000${end}`,
)

async function open(reply: unknown) {
  getMyRequests.mockResolvedValue(reply as never)
  const list = effectScope().run(useMyRequests)!
  await vi.waitFor(() => expect(list.state.value).not.toBe('loading'))
  return list
}

beforeEach(() => {
  getMyRequests.mockReset()
  vi.spyOn(logger, 'warn').mockReturnValue()
  getRatingStatus.mockReset().mockRejectedValue(new Error('not known'))
})

it('shows the newest first, and what has no date last', async () => {
  const { requests } = await open([
    { id: UNDATED },
    { id: OLD, created_at: '2026-01-01' },
    { created_at: '2026-01-04' },
    { id: NEW, createdAt: '2026-01-03' },
  ])
  expect(requests.value.map(({ id }) => id)).toEqual([NEW, OLD, UNDATED])
})

it.each([
  ['a refusal', { success: false, message: 'Профиль заблокирован' }, 'Профиль заблокирован'],
  ['a reply without a list', { success: true }, 'Причина неизвестна'],
])('takes %s for a failure and not for an empty list', async (_, reply, text) => {
  const { state, errorText } = await open(reply)
  expect([state.value, errorText.value]).toEqual(['error', text])
})

it('offers the rating until it is known to be given, and never again', async () => {
  const completed = {
    id: REQUEST,
    status: 'completed',
    helper_id: HELPER,
    payment_completed: true,
    userHasRated: false,
  }
  const { find, retry } = await open({ success: true, data: [completed] })
  expect(actionsFor(find(REQUEST)!)).toEqual(['rate'])

  const rating = { currentUserHasRated: true, mutualRatingsComplete: false, canRate: false }
  getRatingStatus.mockResolvedValue({ success: true, data: { helpRequestId: REQUEST, ...rating } })
  await retry()
  await vi.waitFor(() => expect(actionsFor(find(REQUEST)!)).toEqual([]))
  await retry()
  expect(actionsFor(find(REQUEST)!)).toEqual([])
})

it('counts a new response at once', async () => {
  const { find } = await open([{ id: REQUEST, status: 'active', responses_count: 0 }])
  live.new_response!({ helpRequest: { id: REQUEST, responses_count: 1 } })
  expect(find(REQUEST)!.responses_count).toBe(1)
})

it('shows that nobody is on the way as soon as the notice says that the helper did not come', async () => {
  const { requests } = await open([{ id: REQUEST, status: 'in_progress' }])
  getMyRequests.mockResolvedValue([{ id: REQUEST, status: 'active' }] as never)
  live['notification:new']!({ notification: { type: 'helper_noshow' } })
  await vi.waitFor(() => expect(requests.value[0]!.status).toBe('active'))
})
