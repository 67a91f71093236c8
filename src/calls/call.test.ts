import { beforeEach, expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { wsService } from '@/server/live/wsService'
import { createCall, endActiveCall } from './call'
import { createCallState } from './callState'

const endCall = vi.fn()
const getUserMedia = vi.fn()
beforeEach(() => {
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } })
  vi.spyOn(apiService, 'endCall').mockImplementation(endCall.mockReset())
})

const streamOf = (track: object) => ({ getTracks: () => [track] })

function begin(direction: 'incoming' | 'outgoing') {
  const state = createCallState('audio', null, { muted: false, cameraOff: false }, false)
  const callId = direction === 'incoming' ? '1' : undefined
  return createCall({ accountSession: { generation: 0, accountId: 'anna' }, direction, callId, state })
}

it('turns everything off at the end, whatever fails', async () => {
  const call = begin('outgoing')
  const track = { stop: vi.fn() }
  getUserMedia.mockResolvedValue(streamOf(track))
  await call.capture({ audio: true })
  const undone: string[] = []
  call.whenOver(() => undone.push('first'))
  call.whenOver(() => {
    throw new Error('Broken')
  })
  call.whenOver(() => undone.push(`last, after ${track.stop.mock.calls.length} track`))
  const waiting = call.during(new Promise(() => {}))

  call.end()
  call.end()
  expect(undone).toEqual(['last, after 1 track', 'first'])
  await expect(waiting).rejects.toThrow('CALL_OVER')
})

it('stops a microphone that is allowed only after the end', async () => {
  const call = begin('outgoing')
  const track = { stop: vi.fn() }
  getUserMedia.mockImplementation(async () => {
    call.end()
    return streamOf(track)
  })
  await expect(call.capture({ audio: true })).rejects.toThrow('CALL_OVER')
  expect(track.stop).toHaveBeenCalledOnce()
})

it.each([
  ['a declined call', 'incoming', false, 'rejected', [['1', 'rejected']]],
  ['a failed answer, which another device may still give', 'incoming', false, 'error', []],
  ['a failure after the answer', 'incoming', true, 'error', [['1', 'error']]],
  ['the end that the service itself has told', 'incoming', true, undefined, []],
  ['a call that the service has never created', 'outgoing', false, 'ended', []],
] as const)('tells the service the right thing of %s', (_, direction, isEstablished, reason, told) => {
  const call = begin(direction)
  if (isEstablished) call.establish('1')
  call.end(reason)
  expect(endCall.mock.calls).toEqual(told)
})

it('tells the service of a call that it creates only after the end', () => {
  const call = begin('outgoing')
  call.end('ended')
  call.establish('1')
  expect(endCall.mock.calls).toEqual([['1', 'ended']])
})

it('makes the service heard again for whoever hangs up on a lost line, and calls anew', () => {
  const renew = vi.spyOn(wsService, 'renew').mockImplementation(() => {})
  endActiveCall(begin('outgoing'))
  expect(renew).not.toHaveBeenCalled()

  const lost = begin('outgoing')
  lost.state.callStatus = 'reconnecting'
  endActiveCall(lost)
  expect(renew).toHaveBeenCalledOnce()
})
