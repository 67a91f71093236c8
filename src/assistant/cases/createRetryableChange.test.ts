import { expect, it, vi } from 'vitest'
import { createRetryableChange } from './createRetryableChange'

const refusal = (status: number) => Object.assign(new Error(), { response: { status } })
const lost = new Error('Network Error')

/** Tries to carry a change out with these outcomes, one after the other; gives what has been sent each time. */
async function carriedOut(...outcomes: (Error | 'done')[]) {
  const change = createRetryableChange<{ number: number }>()
  const sent: number[] = []
  let number = 0
  for (const outcome of outcomes) {
    const send = async (change: { number: number }) => {
      sent.push(change.number)
      if (outcome !== 'done') throw outcome
    }
    await change.carryOut(() => ({ number: ++number }), send).catch(() => {})
  }
  return { sent, uncertain: change.uncertain.value, conflict: change.conflict.value }
}

it.each([
  ['lost, then done', [lost, 'done'], [1, 1], {}],
  ['lost, then refused for another reason', [lost, refusal(400)], [1, 1], { uncertain: true }],
  ['lost, then overtaken', [lost, refusal(409)], [1, 1], { conflict: true }],
  ['broken off by the service', [refusal(500)], [1], { uncertain: true }],
  ['refused, then done', [refusal(400), 'done'], [1, 2], {}],
  ['overtaken', [refusal(409)], [1], { conflict: true }],
] as const)('repeats only what may have arrived: %s', async (_, outcomes, sent, left) =>
  expect(await carriedOut(...outcomes)).toEqual({ sent, uncertain: false, conflict: false, ...left }),
)

it('sends nothing for the first time without a network, and an earlier change all the same', async () => {
  const { carryOut, restore, uncertain, conflict } = createRetryableChange<{ number: number }>()
  await carryOut(() => ({ number: 0 }), vi.fn().mockRejectedValue(refusal(409))).catch(() => {})
  const isOnline = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  const send = vi.fn()
  await expect(carryOut(() => ({ number: 2 }), send)).rejects.toThrow('ERR_NETWORK')
  expect([uncertain.value, conflict.value]).toEqual([false, false])
  restore({ number: 1 })
  await carryOut(() => ({ number: 2 }), send)
  expect(send.mock.calls).toEqual([[{ number: 1 }, true]])
  isOnline.mockRestore()
})
