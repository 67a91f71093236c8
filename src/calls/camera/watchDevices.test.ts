import { expect, it, vi } from 'vitest'
import { callForTest } from '../connection/testCall'
import { watchDevices } from './watchDevices'

it('says at once that nobody hears who answers during a telephone call', () => {
  const mediaDevices = Object.assign(new EventTarget(), { enumerateDevices: async () => [] })
  vi.stubGlobal('navigator', { mediaDevices })
  const { call, state } = callForTest()
  const voice = { kind: 'audio', muted: true }
  state.localStream = { getTracks: () => [voice], getAudioTracks: () => [voice] } as unknown as MediaStream
  watchDevices(call)
  expect(state.isMicrophoneLost).toBe(true)
})
