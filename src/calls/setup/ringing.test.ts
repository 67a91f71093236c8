import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import type { CallStatus } from '../callState'
import { callForTest } from '../connection/testCall'
import { askWhetherItRings, limitRinging } from './ringing'

const getActiveCalls = vi.fn()
beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(apiService, 'getActiveCalls').mockImplementation(getActiveCalls)
})
afterEach(() => void vi.useRealTimers())

it.each([
  ['rings no longer than a minute', 'idle', true],
  ['goes on when it has been answered', 'connecting', false],
] as const)('%s', (_, status, isOver) => {
  const { call, state } = callForTest('incoming')
  limitRinging(call)
  state.callStatus = status
  vi.advanceTimersByTime(59_999)
  expect(call.isOver).toBe(false)
  vi.advanceTimersByTime(1)
  expect(call.isOver).toBe(isOver)
})

it.each([
  ['goes on ringing', 'incoming', ['ringing'], 'idle'],
  ['has been given up', 'incoming', [], 'over'],
  ['has been answered elsewhere', 'incoming', ['accepted'], 'over'],
  ['goes on ringing there', 'outgoing', ['ringing'], 'ringing'],
  ['has been declined', 'outgoing', [], 'over'],
  ['has been answered', 'outgoing', ['accepted'], 'connecting'],
] as const)('learns after a gap that a call %s', async (_, direction, known, now) => {
  const { call, state } = callForTest(direction)
  const ringing: CallStatus = direction === 'incoming' ? 'idle' : 'ringing'
  state.callStatus = ringing
  getActiveCalls.mockResolvedValue({ success: true, calls: known.map(status => ({ callId: '1', status })) })
  await askWhetherItRings(call)
  expect(call.isOver ? 'over' : state.callStatus).toBe(now)
})

it('rings on when the service can’t be asked', async () => {
  const { call, state } = callForTest()
  state.callStatus = 'ringing'
  getActiveCalls.mockRejectedValue(new Error('Lost'))
  await askWhetherItRings(call)
  expect(call.isOver).toBe(false)
})
