import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { wsService } from '@/server/live/wsService'
import { useToast } from '@/shell/toasts/useToast'
import type { Call } from '../call'
import { callForTest } from '../connection/testCall'
import {
  askWhileRinging,
  endLostCall,
  handleCallEnd,
  limitConnecting,
  limitRinging,
  refreshCallStatus,
} from './outcome'

const getActiveCalls = vi.fn()
const getCallHistory = vi.fn()
beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(apiService, 'getActiveCalls').mockImplementation(getActiveCalls)
  vi.spyOn(apiService, 'getCallHistory').mockImplementation(getCallHistory)
  vi.spyOn(apiService, 'endCall').mockResolvedValue({ success: true })
  getCallHistory.mockResolvedValue({ success: true, calls: [] })
})
afterEach(() => void vi.useRealTimers())

it.each([
  ['rings no longer than a minute', limitRinging, 60_000, 'incoming', 'idle', true],
  ['rings no longer there either, without a line', limitRinging, 60_000, 'outgoing', 'ringing', true],
  ['goes on when it has been answered', limitRinging, 60_000, 'incoming', 'connecting', false],
  ['looks 40 seconds for a way', limitConnecting, 40_000, 'outgoing', 'connecting', true],
  ['goes on when it has found one', limitConnecting, 40_000, 'incoming', 'connected', false],
] as const)('%s', (_, limit, lastsMs, direction, status, isOver) => {
  const { call, state } = callForTest(direction)
  limit(call)
  state.callStatus = status
  vi.advanceTimersByTime(lastsMs - 1)
  expect(call.isOver).toBe(false)
  vi.advanceTimersByTime(1)
  expect(call.isOver).toBe(isOver)
})

it.each([
  ['tells the service that a caller has given up', 'outgoing', 'ringing', [['1', 'ended']]],
  ['leaves it to other devices to answer', 'incoming', 'idle', []],
] as const)('%s after a minute', (_, direction, status, told) => {
  const { call, state } = callForTest(direction)
  state.callStatus = status
  limitRinging(call)
  vi.advanceTimersByTime(60_000)
  expect(vi.mocked(apiService.endCall).mock.calls).toEqual(told)
})

it('limits nothing any more once a call is over', () => {
  const { call } = callForTest()
  limitRinging(call)
  limitConnecting(call)
  call.end()
  expect(vi.getTimerCount()).toBe(0)
})

it.each([
  ['goes on ringing', 'incoming', 'idle', ['ringing'], 'idle'],
  ['has been given up', 'incoming', 'idle', [], 'over'],
  ['has been answered elsewhere', 'incoming', 'idle', ['accepted'], 'over'],
  ['goes on ringing there', 'outgoing', 'ringing', ['ringing'], 'ringing'],
  ['has been declined', 'outgoing', 'ringing', [], 'over'],
  ['has been answered', 'outgoing', 'ringing', ['accepted'], 'connecting'],
  ['has only lost its way', 'outgoing', 'reconnecting', ['accepted'], 'reconnecting'],
  ['has been ended by the other', 'outgoing', 'reconnecting', [], 'over'],
  ['goes on without the service', 'outgoing', 'connected', [], 'connected'],
] as const)('learns after a gap that a call %s', async (_, direction, before, known, now) => {
  const { call, state } = callForTest(direction)
  state.callStatus = before
  getActiveCalls.mockResolvedValue({ success: true, calls: known.map(status => ({ callId: '1', status })) })
  await refreshCallStatus(call)
  expect(call.isOver ? 'over' : state.callStatus).toBe(now)
})

it('rings on when the service can’t be asked', async () => {
  const { call, state } = callForTest()
  state.callStatus = 'ringing'
  getActiveCalls.mockRejectedValue(new Error('Lost'))
  await refreshCallStatus(call)
  expect(call.isOver).toBe(false)
})

it.each([
  ['has declined', 'rejected', 'Голосовой звонок отклонён собеседником'],
  ['is not to blame: the caller has begun another call elsewhere', 'cancelled', 'не состоялся'],
  ['has perhaps declined, as far as is known', 'ringing', 'Голосовой звонок отклонён собеседником'],
])('tells whoever hears a call ring that the other %s', async (_, status, text) => {
  useToast().clearAll()
  const { call, state } = callForTest()
  state.callStatus = 'ringing'
  getCallHistory.mockResolvedValue({ success: true, calls: [{ id: '1', status }] })
  await handleCallEnd(call, 'rejected')
  expect(useToast().toasts.value.map(({ message }) => message)).toEqual([expect.stringContaining(text)])
})

it('tells whoever waits for a lost line that the call has broken off, unless the other has hung up', () => {
  useToast().clearAll()
  const end = (work: (call: Call) => unknown) => {
    const { call, state } = callForTest()
    state.callStatus = 'reconnecting'
    work(call)
    return useToast().toasts.value.map(({ message }) => message)
  }
  expect(end(call => handleCallEnd(call, 'rejected'))).toEqual([])
  expect(end(call => endLostCall(call, 'error'))).toEqual(['Голосовой звонок прерван'])
})

it('connects to the service anew when it has an answer that the live connection doesn’t tell', async () => {
  const renew = vi.spyOn(wsService, 'renew').mockImplementation(() => {})
  const answer = (status: string) =>
    getActiveCalls.mockResolvedValue({ success: true, calls: [{ callId: '1', status }] })
  const { call, state } = callForTest()
  state.callStatus = 'ringing'
  getActiveCalls.mockResolvedValueOnce({ success: true, calls: [] }).mockRejectedValueOnce(new Error('Lost'))
  answer('ringing')
  void askWhileRinging(call)
  await vi.advanceTimersByTimeAsync(12_000)
  expect(renew).not.toHaveBeenCalled()

  answer('accepted')
  await vi.advanceTimersByTimeAsync(6000)
  expect(renew).toHaveBeenCalledOnce()
  state.callStatus = 'connecting'
  await vi.advanceTimersByTimeAsync(5000)
  expect([renew.mock.calls.length, vi.getTimerCount()]).toEqual([1, 0])
})

it('does so too when the other has answered before the first question', async () => {
  const renew = vi.spyOn(wsService, 'renew').mockImplementation(() => {})
  getActiveCalls.mockResolvedValue({ success: true, calls: [{ callId: '1', status: 'accepted' }] })
  const { call, state } = callForTest()
  state.callStatus = 'ringing'
  void askWhileRinging(call)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(renew).toHaveBeenCalledOnce()
})
