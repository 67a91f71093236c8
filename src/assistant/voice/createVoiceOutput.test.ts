import { beforeEach, expect, it, vi } from 'vitest'
import { createVoiceOutput } from './createVoiceOutput'

const send = vi.fn()
const started = vi.fn()
const stopped = vi.fn()
const sources: { onended: () => void }[] = []
/** The clock of the sound; nothing of it is late at the ear. */
let now = 10

const context = {
  get currentTime() {
    return now
  },
  getOutputTimestamp: () => ({ contextTime: now }),
  createBuffer: (_: number, length: number) => ({ length, copyToChannel() {} }),
  createBufferSource() {
    const source = { connect() {}, start: started, stop: stopped, onended() {} }
    sources.push(source)
    return source
  },
} as unknown as AudioContext

/** An answer `a`, whose sound is a part of `item`. */
const created = (id = 'a') => ({ type: 'response.created', response: { id } })
const done = (id = 'a') => ({ type: 'response.done', response: { id } })
const samples = (count: number) => btoa('\0\0'.repeat(count))
const sound = (seconds = 1, more = {}) => ({
  type: 'response.output_audio.delta',
  response_id: 'a',
  item_id: 'item',
  content_index: 0,
  delta: samples(seconds * 24_000),
  ...more,
})

let output: ReturnType<typeof createVoiceOutput>
const hear = (...events: object[]) =>
  events.forEach(event => output.handleEvent(event as Record<string, unknown>))

beforeEach(() => {
  vi.clearAllMocks()
  sources.length = 0
  now = 10
  output = createVoiceOutput({ context, speaker: {} as AudioNode, send })
})

it('plays part after part without a gap, whenever they come', () => {
  hear(created(), sound())
  now = 10.5
  hear(sound(), sound())
  now = 14
  hear(sound())
  expect(started.mock.calls.flat().map(start => start.toFixed(2))).toEqual([
    '10.02',
    '11.02',
    '12.02',
    '14.02',
  ])
})

const cut = (audio_end_ms: number) => ({
  type: 'conversation.item.truncate',
  item_id: 'item',
  content_index: 0,
  audio_end_ms,
})
const cancelled = { type: 'response.cancel', response_id: 'a' }
const byVoice = () => hear({ type: 'input_audio_buffer.speech_started' })
const byButton = () => output.interrupt()

it.each([
  ['by voice', 'in the middle', byVoice, [], 11.52, [cut(1500)]],
  ['by a press', 'while more is to come', byButton, [], 11.52, [cancelled, cut(1500)]],
  ['by a press', 'of which nothing more comes', byButton, [done()], 11.52, [cut(1500)]],
  ['by a press', 'that is over', byButton, [done()], 14.1, []],
])('interrupts %s an answer %s', (_, _when, interrupt, more, at, told) => {
  hear(created(), sound(2), sound(2), ...more)
  now = at
  interrupt()
  expect(stopped).toHaveBeenCalledTimes(2)
  expect(send.mock.calls.flat()).toEqual(told)

  hear(sound(), done(), created(), sound())
  expect(started).toHaveBeenCalledTimes(2)
  expect(output.interrupt()).toBe(false)
})

it.each([
  ['an answer without a name', [created('')], 'INVALID_RESPONSE'],
  ['a second answer while the first is heard', [created(), sound(), done(), created('b')], 'OVERLAP'],
  ['a second answer before the first is complete', [created(), created('b')], 'OVERLAP'],
  [
    'an answer that has failed',
    [{ type: 'response.done', response: { id: 'a', status: 'failed' } }],
    'FAILED',
  ],
  ['half a sample', [created(), sound(1, { delta: btoa('abc') })], 'INVALID_AUDIO'],
  ['text that is no sound', [created(), sound(1, { delta: 'abc' })], 'INVALID_AUDIO'],
  ['more than 3 s at once', [created(), sound(3.01)], 'INVALID_AUDIO'],
  ['sound of something else', [created(), sound(), sound(1, { item_id: 'other' })], 'MULTIPLE_ITEMS'],
  ['an answer without end', [created(), ...Array(4097).fill(sound(0.001))], 'QUEUE_LIMIT'],
])('refuses %s', (_, events, code) => expect(() => hear(...events)).toThrow(`ASSISTANT_VOICE_OUTPUT_${code}`))

it('plays the next answer once the last has been heard', () => {
  hear(created(), sound(), done())
  now = 11.1
  hear(created('b'), sound(1, { response_id: 'b' }))
  expect(started).toHaveBeenCalledTimes(2)
})

it('plays a long answer, which arrives much faster, to its end, unless somebody interrupts it', () => {
  const startOf = (part: number) => started.mock.calls[part]?.[0]
  hear(created(), ...Array(60).fill(sound(2)), done())
  expect(started).toHaveBeenCalledTimes(15)
  for (let part = 0; part < 40; part++) {
    now += 2
    sources[part]!.onended()
    expect(startOf(part + 1), 'without a gap').toBeCloseTo(startOf(part) + 2)
  }
  expect(started.mock.calls.length).toBeLessThan(60)

  output.interrupt()
  expect(send.mock.calls.flat()).toEqual([cut(79_980)])
  const { length } = started.mock.calls
  now += 2
  sources[40]!.onended()
  expect(started).toHaveBeenCalledTimes(length)
})
