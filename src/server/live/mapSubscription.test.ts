import { beforeEach, expect, it, vi } from 'vitest'
import { codedError } from '@/lib/codedError'
import { createMapSubscription } from './mapSubscription'

const send = vi.fn()
let connected: boolean
let subscription: ReturnType<typeof createMapSubscription>
const [here, there] = [{ bounds: 'here' }, { bounds: 'there' }]

beforeEach(() => {
  vi.useFakeTimers()
  connected = true
  send.mockReset()
  subscription = createMapSubscription({ send, isConnected: () => connected })
  return () => void vi.useRealTimers()
})

const refuse = (code?: string) => send.mockRejectedValue(code ? codedError(code) : new Error('any'))

it.each([
  ['NOT_NOW', [200, 400, 800, 1600, 3000, 5000]],
  [undefined, [200, 400, 800, 1600, 3000, 5000]],
  ['WS_ACK_TIMEOUT', [200]],
  ['WS_ACK_REJECTED', [200]],
  ['MAP_SUBSCRIPTION_COALESCED', []],
])('after the refusal %s tries again in %j ms', async (code, delays) => {
  refuse(code)
  await subscription.subscribe(here)
  for (const [index, delay] of delays.entries()) {
    await vi.advanceTimersByTimeAsync(delay - 1)
    expect(send).toHaveBeenCalledTimes(index + 1)
    await vi.advanceTimersByTimeAsync(1)
    expect(send).toHaveBeenCalledTimes(index + 2)
  }
  expect(vi.getTimerCount()).toBe(0)
})

it('tells what became of the first attempt', async () => {
  const success = false
  send.mockResolvedValue({ success: true })
  expect(await subscription.subscribe(here)).toEqual({ success: true })
  expect(await subscription.subscribe([])).toEqual({ success, code: 'MAP_SUBSCRIPTION_INVALID' })
  refuse('NOT_NOW')
  expect(await subscription.resume()).toEqual({ success, retrying: true, code: 'NOT_NOW', retryInMs: 200 })
  refuse('MAP_SUBSCRIPTION_UNSUPPORTED')
  const code = 'MAP_SUBSCRIPTION_UNSUPPORTED'
  expect(await subscription.subscribe(here)).toEqual({ success, retryable: false, code })
  subscription.clear()
  expect(await subscription.resume()).toEqual({ success, inactive: true })
})

it('keeps only the latest viewport subscribed', async () => {
  refuse('NOT_NOW')
  await subscription.subscribe(here)

  let answer = (_: object) => {}
  send.mockReturnValue(new Promise(resolve => (answer = resolve)))
  const overtaken = subscription.subscribe(here)
  send.mockResolvedValue({ success: true })
  await subscription.subscribe(there)
  answer({ success: true })
  expect(await overtaken).toEqual({ success: false, stale: true })

  await vi.runAllTimersAsync()
  expect(send.mock.calls.map(([viewport]) => viewport)).toEqual([here, here, there])
})

it('waits for the next connection', async () => {
  const pending = { success: false, pending: true, code: 'WS_ACK_DISCONNECTED' }
  connected = false
  expect(await subscription.subscribe(here)).toEqual(pending)
  expect(send).not.toHaveBeenCalled()
  connected = true
  refuse('WS_ACK_DISCONNECTED')
  expect(await subscription.resume()).toEqual(pending)
  expect(vi.getTimerCount()).toBe(0)
})
