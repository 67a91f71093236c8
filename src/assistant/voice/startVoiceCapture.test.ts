import { beforeEach, expect, it, vi } from 'vitest'
import { createLifetime, type Lifetime } from '@/lib/createLifetime'
import { startVoiceCapture } from './startVoiceCapture'

const port = { postMessage: vi.fn(), onmessage: (_: { data: object }) => {} }
const node = { connect: () => node }
const context = {
  currentTime: 5,
  audioWorklet: { addModule: async () => {} },
  createMediaStreamSource: () => node,
} as unknown as AudioContext

const track = Object.assign(new EventTarget(), { readyState: 'live', stop: vi.fn() })
const getUserMedia = vi.fn()
const hand = vi.fn()
let talk: Lifetime

beforeEach(() => {
  vi.clearAllMocks()
  vi.stubGlobal(
    'AudioWorkletNode',
    class extends EventTarget {
      port = port
    },
  )
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } })
  getUserMedia.mockResolvedValue({ getTracks: () => [track], getAudioTracks: () => [track] })
  talk = createLifetime(() => {})
})

const frame = (sequence: number, more: object = {}) => ({
  type: 'frame',
  pcm: new ArrayBuffer(960),
  sequence,
  audioEndTime: 4.8,
  ...more,
})

it('hands frames on in their order, each confirmed', async () => {
  await startVoiceCapture(talk, context, hand)
  for (const sequence of [1, 2]) port.onmessage({ data: frame(sequence) })
  expect(hand).toHaveBeenCalledTimes(2)
  expect(port.postMessage.mock.calls).toEqual([1, 2].map(sequence => [{ type: 'ack', sequence }]))
  expect(talk.isOver).toBe(false)
})

it.each([
  ['a lost frame', frame(3), 'INVALID_FRAME'],
  ['a frame that comes again', frame(1), 'INVALID_FRAME'],
  ['half a frame', frame(2, { pcm: new ArrayBuffer(480) }), 'INVALID_FRAME'],
  ['what was said 0.3 s ago', frame(2, { audioEndTime: 4.7 }), 'INVALID_FRAME'],
  [
    'a page that can’t keep up',
    { type: 'error', code: 'ASSISTANT_VOICE_CAPTURE_BACKPRESSURE' },
    'BACKPRESSURE',
  ],
])('ends the talk and the microphone after %s', async (_, data, code) => {
  await startVoiceCapture(talk, context, hand)
  port.onmessage({ data: frame(1) })
  port.onmessage({ data })
  expect(talk.signal.reason.code).toBe(`ASSISTANT_VOICE_CAPTURE_${code}`)
  expect(track.stop).toHaveBeenCalledOnce()
  expect(hand).toHaveBeenCalledOnce()
})

it('stops a microphone that is allowed only after the end', async () => {
  getUserMedia.mockImplementation(async () => {
    talk.end()
    return { getTracks: () => [track] }
  })
  await expect(startVoiceCapture(talk, context, hand)).rejects.toThrow()
  expect(track.stop).toHaveBeenCalledOnce()
})
