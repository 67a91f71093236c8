import { beforeEach, expect, it, vi } from 'vitest'
import { pause } from '@/lib/pause'
import { createCallKit } from './callKit'
import type { CallScreenEvent } from './callScreen'

const phone = vi.hoisted(() => ({
  isThere: true,
  addListener: vi.fn(),
  getPendingCallAction: vi.fn(),
  reportIncomingCall: vi.fn(),
  answerCall: vi.fn(),
  rejectCall: vi.fn(),
  startActiveCall: vi.fn(),
}))
vi.mock('@/lib/nativeShell', () => ({ hasNativePlugin: () => phone.isThere, nativePlugin: () => phone }))

const anna = { callId: 'c1', callerId: 'anna', callerName: 'Анна', callType: 'video' }
let callKit: ReturnType<typeof createCallKit>
/** What the page has heard. */
let heard: [name: string, callId?: string, detail?: unknown][]

function listen() {
  callKit.on('incoming', ({ callId }) => heard.push(['incoming', callId]))
  callKit.on('answered', ({ callId, nativeAlreadyAccepted }) =>
    heard.push(['answered', callId, nativeAlreadyAccepted]),
  )
  callKit.on('rejected', ({ callId, reason }) => heard.push(['rejected', callId, reason]))
  callKit.on('ended', ({ callId, reason }) => heard.push(['ended', callId, reason]))
}

/** On the phone's own screen. */
async function touch(action: string, { callId = 'c1', ...told }: Partial<CallScreenEvent> = {}) {
  phone.addListener.mock.lastCall![1]({ action, callId, ...told })
  await vi.advanceTimersByTimeAsync(0)
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  vi.spyOn(console, 'warn').mockReturnValue()
  phone.isThere = true
  phone.addListener.mockResolvedValue({})
  phone.getPendingCallAction.mockResolvedValue({ hasPending: false })
  phone.reportIncomingCall.mockResolvedValue({ success: true })
  phone.answerCall.mockResolvedValue({ success: true })
  phone.rejectCall.mockResolvedValue({ success: true })
  heard = []
  callKit = createCallKit()
})

it('lets the phone ring for one call at a time, until 30 s are over', async () => {
  listen()
  const shown = { success: true, accepted: true, owner: 'native' }
  expect(await callKit.reportIncomingCall(anna)).toEqual(shown)
  expect(await callKit.reportIncomingCall(anna)).toEqual(shown)
  expect(await callKit.reportIncomingCall({ callId: 'c2' })).toMatchObject({ accepted: false, owner: 'none' })

  await vi.advanceTimersByTimeAsync(29_999)
  expect(heard).toEqual([['incoming', 'c1']])
  await vi.advanceTimersByTimeAsync(1)
  expect(heard.slice(1)).toEqual([['rejected', 'c1', 'timeout']])
  expect(await callKit.reportIncomingCall({ callId: 'c2' })).toMatchObject({ accepted: true })
})

it.each(['giveTimeToAnswer', 'answerCall', 'dismissIncomingCall', 'endCall'] as const)(
  'waits for nobody after %s',
  async end => {
    await callKit.reportIncomingCall(anna)
    await callKit[end]('c1')
    listen()
    await vi.advanceTimersByTimeAsync(60_000)
    expect(heard).toEqual([])
  },
)

it.each([
  ['ANSWER_CALL', {}, [['answered', 'c1', false]]],
  ['CALL_ANSWERED', {}, [['answered', 'c1', true]]],
  ['CALL_ANSWERED', { nativeAlreadyAccepted: false }, [['answered', 'c1', false]]],
  ['DECLINE_CALL', {}, [['rejected', 'c1', undefined]]],
  ['CALL_ENDED', { reason: 'lost' }, [['ended', 'c1', 'lost']]],
  ['CALL_ENDED', { callId: 'c2' }, []],
  ['SOMETHING_ELSE', {}, []],
])('tells the page of %s %j on the phone’s screen', async (action, told, expected) => {
  await callKit.init()
  await callKit.reportIncomingCall(anna)
  listen()
  await touch(action, told)
  expect(heard).toEqual(expected)
})

it('gives whoever answers all the time to allow the microphone', async () => {
  await callKit.init()
  listen()
  await callKit.reportIncomingCall(anna)
  phone.answerCall.mockImplementation(async () => {
    await pause(60_000)
    return { success: true }
  })
  await touch('ANSWER_CALL')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(heard.slice(1)).toEqual([['answered', 'c1', false]])
})

it('says nothing of an answer that the phone has not carried out', async () => {
  await callKit.init()
  listen()
  phone.answerCall.mockRejectedValue(new Error('over'))
  await touch('ANSWER_CALL')
  phone.answerCall.mockResolvedValue({ success: false })
  await touch('ANSWER_CALL')
  expect(heard).toEqual([])
})

it('keeps what was answered before the page listened, and hears everything once', async () => {
  phone.getPendingCallAction.mockResolvedValue({ hasPending: true, action: 'CALL_ANSWERED', callId: 'c1' })
  await Promise.all([callKit.init(), callKit.init()])
  expect(phone.addListener).toHaveBeenCalledTimes(1)
  expect(callKit.getPendingAction()).toMatchObject({ type: 'answered', data: { callId: 'c1' } })
  expect(callKit.getPendingAction()).toBeNull()

  await touch('INCOMING_CALL', { callId: 'c2' })
  await callKit.endCall()
  await touch('CALL_ENDED', { callId: 'c2' })
  expect(callKit.getPendingAction()).toBeNull()
})

it.each(['ANSWER_CALL', 'DECLINE_CALL'])(
  'lets nobody wait after %s and the end, before the page listened',
  async action => {
    await callKit.init()
    await touch(action)
    await touch('CALL_ENDED')
    expect(callKit.getPendingAction()).toMatchObject({ type: 'rejected', data: { callId: 'c1' } })
  },
)

it('leaves the ringing to the page where the phone can’t show the call', async () => {
  phone.reportIncomingCall.mockRejectedValue(new Error('no window'))
  expect(await callKit.reportIncomingCall(anna)).toMatchObject({ accepted: true, owner: 'web' })
})

it('goes on in the page in an older application without that screen', async () => {
  phone.isThere = false
  callKit = createCallKit()
  await callKit.init()
  expect(await callKit.reportIncomingCall(anna)).toMatchObject({ accepted: true, owner: 'web' })
  expect(await callKit.reportIncomingCall(anna)).toMatchObject({ accepted: true, duplicate: true })
  expect(await callKit.answerCall('c1')).toEqual({ success: true })
  expect(await callKit.startActiveCall({ callId: 'c1', callType: 'audio', direction: 'incoming' })).toEqual({
    success: true,
  })
  expect(phone.reportIncomingCall).not.toHaveBeenCalled()
})
