import { beforeEach, expect, it, vi } from 'vitest'
import { callKit } from '@/phone/callKit'
import { soundService } from '@/server/sounds/soundService'
import { createCall } from '../call'
import { createCallState } from '../callState'
import { follow } from '../phone/phoneScreen'
import { startIncomingAlert } from './alerts'

vi.mock('@/lib/nativeShell', async original => ({ ...(await original<object>()), isNativeShell: () => true }))
vi.mock('@/phone/callKit', () => ({
  callKit: {
    reportIncomingCall: vi.fn(),
    dismissIncomingCall: vi.fn(),
    giveTimeToAnswer: vi.fn(),
    endCall: vi.fn(),
    on: () => () => {},
  },
}))
vi.mock('@/server/sounds/soundService', () => ({
  soundService: { playRingtone: vi.fn(), stopRingtone: vi.fn() },
}))
const report = vi.mocked(callKit.reportIncomingCall)
const withdraw = vi.mocked(callKit.dismissIncomingCall)
const ring = vi.mocked(soundService.playRingtone)

beforeEach(() => void vi.resetAllMocks())

function offer() {
  const state = createCallState('audio', { id: 'igor' }, { muted: false, cameraOff: false }, true)
  state.isOffered = true
  const accountSession = { generation: 1, accountId: 'anna' }
  const call = createCall({ accountSession, direction: 'incoming', callId: '1', state })
  follow(call)
  return call
}

it.each([
  ['the phone that shows it', { owner: 'native', accepted: true }, false, false],
  ['the page, where the phone can’t', { owner: 'web', accepted: true }, true, false],
  ['the page, where a push message has announced it before', { owner: 'none', accepted: true }, true, false],
  ['nobody, while the phone has another', { owner: 'none', accepted: false }, false, true],
] as const)('lets a call be rung by %s', async (_, reply, rings, isOver) => {
  report.mockResolvedValue({ success: true, ...reply })
  const call = offer()
  await startIncomingAlert(call)
  expect([ring.mock.calls.length > 0, call.isOver]).toEqual([rings, isOver])
  expect(report).toHaveBeenCalledWith(expect.objectContaining({ callId: '1', callerName: 'Входящий звонок' }))
  call.end()
  expect(withdraw).toHaveBeenCalledWith('1')
  // What the phone has refused is not its call to end.
  expect(callKit.endCall).toHaveBeenCalledTimes(isOver ? 0 : 1)
})

it('takes a call off the phone that comes up there only after its end', async () => {
  const call = offer()
  report.mockImplementation(async () => {
    call.end()
    withdraw.mockClear()
    return { success: true, owner: 'native', accepted: true }
  })
  await startIncomingAlert(call)
  expect(withdraw).toHaveBeenCalledExactlyOnceWith('1')
})

it.each(['before', 'after'])(
  'the phone waits for whoever answers in the page %s it has replied',
  async when => {
    const call = offer()
    const press = () => void (call.state.callStatus = 'connecting')
    report.mockImplementation(async () => {
      if (when === 'before') press()
      return { success: true, owner: 'native', accepted: true }
    })
    await startIncomingAlert(call)
    if (when === 'after') {
      expect(callKit.giveTimeToAnswer).not.toHaveBeenCalled()
      press()
    }
    expect(callKit.giveTimeToAnswer).toHaveBeenCalledWith('1')
  },
)
