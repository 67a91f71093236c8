import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { apiService } from '@/server/api/apiService'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { useToast } from '@/shell/toasts/useToast'
import { useIncomingFriendRequests } from './useIncomingFriendRequests'

vi.mock('@/server/live/useSocketEvents', () => ({ useSocketEvents: () => {} }))

const [SERGEY, PAVEL] = [1, 2].map(end => `00000000-0000-4000-8000-00000000000${end}`) as [string, string]
const askedBy = (...ids: string[]) => ({
  success: true,
  count: ids.length,
  data: ids.map(id => ({ id, sender: { id } })),
})

const answerPending = () => vi.spyOn(apiService, 'getPendingFriendRequests')
beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue()
  answerPending().mockResolvedValue(askedBy(SERGEY, PAVEL))
})

async function open() {
  const requests = effectScope().run(useIncomingFriendRequests)!
  const ids = () => requests.entries.value.map(({ id }) => id)
  await vi.waitFor(() => expect(ids()).toEqual([SERGEY, PAVEL]))
  return { ...requests, ids }
}

it('answers a request once, however often it is pressed', async () => {
  const { answer, isAnswering, ids } = await open()
  const accept = vi.spyOn(apiService, 'acceptFriendRequest').mockResolvedValue({ success: true })
  const answers = [answer({ id: SERGEY }, 'accept'), answer({ id: SERGEY }, 'reject')]
  expect([isAnswering(SERGEY), isAnswering(PAVEL)]).toEqual([true, false])
  expect(await Promise.all(answers)).toEqual([true, false])
  expect(accept).toHaveBeenCalledOnce()
  expect(ids()).toEqual([PAVEL])
})

it.each([
  ['the reply was lost', new Error('Network Error'), 'Нет связи с сервером. Проверьте интернет'],
  ['it was withdrawn', createHttpError(404), 'Заявка уже обработана или удалена'],
  ['the service explains', createHttpError(404, { message: 'Нет такой заявки' }), 'Нет такой заявки'],
])('tells why an answer has failed and looks what holds: %s', async (_, failure, words) => {
  const { answer, ids } = await open()
  vi.spyOn(apiService, 'rejectFriendRequest').mockRejectedValue(failure)
  answerPending().mockResolvedValue(askedBy(PAVEL))
  expect(await answer({ id: SERGEY }, 'reject')).toBe(false)
  expect(useToast().toasts.value.at(-1)).toMatchObject({ title: 'Заявка не отклонена', message: words })
  await vi.waitFor(() => expect(ids()).toEqual([PAVEL]))
})
