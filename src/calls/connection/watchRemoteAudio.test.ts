import { nextTick } from 'vue'
import { afterEach, expect, it, vi } from 'vitest'
import type { CallState } from '../callState'
import { callForTest } from './testCall'
import { watchRemoteAudio } from './watchRemoteAudio'

afterEach(() => void vi.useRealTimers())

/** The line is open; every five seconds it is measured, and `arrived` says how much sound has come. */
function listenIn(status: 'playing' | 'attaching' | 'failed' = 'playing') {
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.useFakeTimers()
  const { call, state, peer, reach } = callForTest()
  const negotiate = vi.spyOn(call.connection, 'negotiate').mockResolvedValue(true)
  call.run(() => watchRemoteAudio(call, peer))
  reach('connected')
  state.remoteAudioPlaybackState = { status, method: null, error: null, attempt: 0, generation: 1 }

  async function measure(audioPacketsReceived: number) {
    await vi.advanceTimersByTimeAsync(5000)
    state.quality = { audioPacketsReceived } as CallState['quality']
    await nextTick()
    return [state.remoteAudioHealth, state.audioWarningVisible, negotiate.mock.calls.length]
  }
  return measure
}

it('looks for another way when nothing arrives, then says so until something does', async () => {
  const measure = listenIn()
  const silence = []
  for (let times = 0; times < 5; times++) silence.push(await measure(0))
  expect(silence).toEqual([
    ['no-rtp', false, 0],
    ['no-rtp', false, 0],
    ['no-rtp', false, 1],
    ['no-rtp', false, 1],
    ['no-rtp', true, 1],
  ])
  expect(await measure(12)).toEqual([null, false, 1])
})

it('says at once that arrived sound can’t be played, and gives it time to begin', async () => {
  expect(await listenIn('failed')(12)).toEqual(['playback-failed', true, 0])
  const measure = listenIn('attaching')
  expect(await measure(12)).toEqual([null, false, 0])
  expect(await measure(24)).toEqual(['playback-pending', false, 0])
})
