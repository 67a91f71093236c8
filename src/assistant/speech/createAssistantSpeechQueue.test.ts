import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { SpeechProgress } from '@/phone/pageSpeech'
import { createAssistantSpeechQueue } from './createAssistantSpeechQueue'

const TWO_PIECES = `${'а'.repeat(2999)} конец`

/** Says nothing by itself; `tell` reports how it gets on with the latest piece. */
function pretendEngine() {
  const listeners = new Set<(progress: SpeechProgress) => void>()
  const said: string[] = []
  return {
    said,
    speak: vi.fn(async (text: string) => ({ success: true, utteranceId: `n${said.push(text)}` })),
    stop: vi.fn(async () => ({ success: true })),
    isSpeaking: vi.fn(async () => ({ speaking: true })),
    onProgress(listener: (progress: SpeechProgress) => void) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
    tell: (event: SpeechProgress['event'], utteranceId = `n${said.length}`) =>
      listeners.forEach(listener => listener({ event, utteranceId })),
  }
}
let engine: ReturnType<typeof pretendEngine>
let queue: ReturnType<typeof createAssistantSpeechQueue>
const lengths = () => engine.said.map(({ length }) => length)
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)

beforeEach(() => {
  vi.useFakeTimers()
  engine = pretendEngine()
  queue = createAssistantSpeechQueue(engine)
})
afterEach(() => void vi.useRealTimers())

it('reads piece after piece, and knows each one by its name', async () => {
  void queue.speak(TWO_PIECES, 'ru-RU')
  await pass(800)
  engine.tell('done', 'somebody else’s')
  await pass(400)
  expect([lengths(), queue.isSpeaking.value]).toEqual([[3000], true])
  engine.tell('done')
  await pass(400)
  expect(lengths()).toEqual([3000, 5])
  engine.tell('done')
  await pass(400)
  expect(queue.isSpeaking.value).toBe(false)
})

it('hears of an end that comes before the engine has named the piece', async () => {
  engine.speak.mockImplementationOnce(async text => {
    engine.said.push(text)
    engine.tell('done')
    return { success: true, utteranceId: 'n1' }
  })
  void queue.speak(TWO_PIECES, 'ru-RU')
  await pass(0)
  expect(lengths()).toEqual([3000, 5])
})

it.each([
  ['has spoken and is silent', [true, false], 800, [3000, 5]],
  ['was never heard', Array(7).fill(false), 2800, [3000]],
])('goes by what it is told by an engine that %s', async (_, answers, ms, read) => {
  for (const speaking of answers) engine.isSpeaking.mockResolvedValueOnce({ speaking })
  void queue.speak(TWO_PIECES, 'ru-RU')
  await pass(ms - 1)
  expect([lengths(), queue.isSpeaking.value]).toEqual([[3000], true])
  await pass(1)
  expect([lengths(), queue.isSpeaking.value]).toEqual([read, read.length > 1])
})

it('leaves out the rest after a failure', async () => {
  void queue.speak(TWO_PIECES, 'ru-RU')
  await pass(0)
  engine.tell('error')
  await pass(400)
  expect([lengths(), queue.isSpeaking.value]).toEqual([[3000], false])

  engine.speak.mockResolvedValueOnce({ success: false, utteranceId: '' })
  await queue.speak(TWO_PIECES, 'ru-RU')
  expect([lengths(), queue.isSpeaking.value]).toEqual([[3000], false])
})

it('goes on while the engine knows nothing, until it is stopped or gets another text', async () => {
  engine.isSpeaking.mockRejectedValue(new Error('unknown'))
  void queue.speak(TWO_PIECES, 'ru-RU')
  await pass(60_000)
  void queue.speak('Другое', 'ru-RU')
  await pass(60_000)
  expect([engine.said.slice(1), queue.isSpeaking.value]).toEqual([['Другое'], true])
  expect(await queue.stop()).toBe(true)
  expect(queue.isSpeaking.value).toBe(false)
})

it('tells when the engine doesn’t stop, and says so until it is silent', async () => {
  void queue.speak('Ответ', 'ru-RU')
  await pass(400)
  engine.stop.mockResolvedValue({ success: false })
  expect(await queue.stop()).toBe(false)
  void queue.speak('Другой', 'ru-RU')
  await pass(400)
  expect([engine.said, queue.isSpeaking.value]).toEqual([['Ответ'], true])
  engine.isSpeaking.mockResolvedValue({ speaking: false })
  await pass(400)
  expect(queue.isSpeaking.value).toBe(false)
})
