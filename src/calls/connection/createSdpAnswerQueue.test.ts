import { expect, it, vi } from 'vitest'
import { createSdpAnswerQueue } from './createSdpAnswerQueue'

function createQueue() {
  const finish: Record<string, (result: string) => void> = {}
  const executeAnswer = vi.fn((offer: string) => new Promise<string>(resolve => (finish[offer] = resolve)))
  const queue = createSdpAnswerQueue({ executeAnswer })
  const enqueue = (payload: string, scopeKey = 'call') =>
    queue.enqueue({ scopeKey, offerKey: payload, payload })
  const answered = () => executeAnswer.mock.calls.flat()
  return { queue, enqueue, finish, answered }
}
const soon = () => new Promise(resolve => setTimeout(resolve))

it('answers one offer at a time, and of those that come meanwhile the newest', async () => {
  const { queue, enqueue, finish, answered } = createQueue()
  const first = enqueue('1')
  expect(enqueue('1')).toBe(first)
  const [second, third] = [enqueue('2'), enqueue('3')]
  await expect(second).rejects.toMatchObject({ code: 'SDP_ANSWER_SUPERSEDED' })
  await expect(enqueue('4', 'another call')).rejects.toMatchObject({ code: 'SDP_ANSWER_SCOPE_BUSY' })
  expect(answered()).toEqual(['1'])
  expect(queue.state).toEqual({
    running: true,
    pending: true,
    scopeKey: 'call',
    offerKey: '1',
    pendingOfferKey: '3',
  })

  finish['1']!('first')
  await expect(first).resolves.toBe('first')
  await soon()
  finish['3']!('third')
  await expect(third).resolves.toBe('third')
  expect(answered()).toEqual(['1', '3'])
})

it('drops everything when it is cleared, also what is being answered', async () => {
  const { queue, enqueue, finish, answered } = createQueue()
  const both = [enqueue('1'), enqueue('2')]
  await soon()
  queue.clear()
  for (const dropped of both) await expect(dropped).rejects.toMatchObject({ code: 'SDP_ANSWER_STALE' })
  finish['1']!('too late')
  await soon()
  expect(answered()).toEqual(['1'])
  expect(queue.state.running).toBe(false)
})
