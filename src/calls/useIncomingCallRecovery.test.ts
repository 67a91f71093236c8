import { beforeEach, expect, it, vi } from 'vitest'
import { createActiveCallRecovery } from './useIncomingCallRecovery'

const caller = { id: 'igor', full_name: 'Игорь', avatar_url: null }
const ringing = {
  callId: '1',
  isIncoming: true,
  status: 'ringing',
  caller: 'igor',
  callee: 'anna',
  callerInfo: caller,
  type: 'video',
  expiresAt: 31_000,
}
const replyWith = (...calls: object[]) => ({ success: true, serverTime: 1000, calls })

const fetchCalls = vi.fn()
const present = vi.fn()
const canRecover = vi.fn()
const createRecovery = () =>
  createActiveCallRecovery({ captureSession: () => ({ accountId: 'anna' }), canRecover, fetchCalls, present })

beforeEach(() => {
  vi.resetAllMocks()
  present.mockReturnValue(true)
  canRecover.mockReturnValue(true)
})

it('lets a call ring whose announcement was missed, for as long as is left', async () => {
  fetchCalls.mockResolvedValue(replyWith({ ...ringing, callId: '0', status: 'accepted' }, ringing))
  const { reconcile } = createRecovery()
  const found = reconcile()
  expect(reconcile()).toBe(found)
  await expect(found).resolves.toBe(true)
  expect(present).toHaveBeenCalledExactlyOnceWith(
    { callId: '1', caller, callType: 'video' },
    expect.closeTo(30_000, -3),
  )
})

it.each([
  ['its own call', replyWith({ ...ringing, isIncoming: false })],
  ['somebody else’s', replyWith({ ...ringing, callee: 'olga' })],
  ['a call that is over by now', replyWith({ ...ringing, expiresAt: 1000 })],
  ['one of two', replyWith(ringing, { ...ringing, callId: '2' })],
  ['what it can’t read', { success: true, calls: [ringing] }],
])('doesn’t present %s', async (_, reply) => {
  fetchCalls.mockResolvedValue(reply)
  await expect(createRecovery().reconcile()).resolves.toBe(false)
  expect(present).not.toHaveBeenCalled()
})

it('drops an answer that news of a call has overtaken, and asks again', async () => {
  const replies: ((reply: object) => void)[] = []
  fetchCalls.mockImplementation(() => new Promise(resolve => replies.push(resolve)))
  const { reconcile, invalidate } = createRecovery()
  const overtaken = reconcile()
  invalidate()
  const anew = reconcile()
  for (const reply of replies) reply(replyWith(ringing))
  await expect(Promise.all([overtaken, anew])).resolves.toEqual([false, true])
  expect(present).toHaveBeenCalledOnce()
})
