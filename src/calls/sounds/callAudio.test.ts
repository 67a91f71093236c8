import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { AudioOutputs } from '@/phone/audioSession'
import { createCall, type Call } from '../call'
import { createCallState, type AudioOutput } from '../callState'
import { selectAudioOutput, settleInitialAudioRoute, startCallAudioSession } from './callAudio'

/** A phone that sends the sound where it is told to. */
const phone = vi.hoisted(() => ({
  outputs: ['speaker', 'earpiece'],
  output: 'speaker',
  routes: [] as string[],
  isActive: false,
  tell: (_outputs: AudioOutputs) => {},
}))
const outputs = () => ({ ...phone, routeConfirmed: true, sessionGeneration: 7 })

vi.mock('@/phone/audioSession', async original => {
  const reply = { audioSessionContractVersion: 2, success: true, modeConfigured: true, routeConfirmed: true }
  return {
    ...(await original<object>()),
    audioSession: {
      activeSessionGeneration: 7,
      async activateCallMode() {
        phone.isActive = true
        return { ...reply, output: phone.output }
      },
      deactivateCallMode: async () => void (phone.isActive = false),
      getAvailableOutputs: async () => outputs(),
      async setOutput(output: string) {
        phone.routes.push(output)
        phone.output = output
        return { ...reply, output }
      },
      onOutputsChanged(tell: typeof phone.tell) {
        phone.tell = tell
        return () => (phone.tell = () => {})
      },
    },
  }
})

let call: Call
beforeEach(async () => {
  vi.useFakeTimers()
  Object.assign(phone, { outputs: ['speaker', 'earpiece'], output: 'speaker', routes: [] })
  const state = createCallState('audio', null, { muted: false, cameraOff: false }, true)
  call = createCall({ accountSession: { generation: 1, accountId: 'anna' }, direction: 'outgoing', state })
  await startCallAudioSession(call)
})
afterEach(() => {
  call.end()
  vi.useRealTimers()
})
const shown = () => {
  const { confirmedAudioOutput, audioRouteConfirmed, isSpeakerOn } = call.state
  return [confirmedAudioOutput, audioRouteConfirmed, isSpeakerOn]
}

it('sends the sound to the ear and back, so that the phone truly switches', async () => {
  const settled = settleInitialAudioRoute(call)
  await vi.runAllTimersAsync()
  await settled
  expect(phone.routes).toEqual([...Array(3).fill('earpiece'), ...Array(4).fill('speaker')])
  expect(shown()).toEqual(['speaker', true, true])
})

it('follows headphones that are plugged in, and the person who chooses otherwise', async () => {
  Object.assign(phone, { outputs: ['speaker', 'earpiece', 'headphones'], output: 'headphones' })
  phone.tell(outputs())
  await vi.runAllTimersAsync()
  expect([phone.routes, ...shown()]).toEqual([['headphones'], 'headphones', true, false])

  const chosen = selectAudioOutput(call, 'earpiece')
  expect(shown()).toEqual([null, false, false])
  await expect(chosen).resolves.toBe(true)
  expect(shown()).toEqual(['earpiece', true, false])
  await expect(selectAudioOutput(call, 'bluetooth')).resolves.toBe(false)
})

it('sets the route anew once the voice is heard, and gives the phone back at the end', async () => {
  const playing = { status: 'playing', method: null, error: null, attempt: 1, generation: 1 } as const
  call.state.remoteAudioPlaybackState = playing
  await vi.runAllTimersAsync()
  expect(phone.routes).toEqual(Array<AudioOutput>(5).fill('speaker'))

  call.end()
  expect(phone.isActive).toBe(false)
})
