import { effectScope, type EffectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { apiService } from '@/server/api/apiService'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { useVoiceTranscript } from './useVoiceTranscript'

let screen: EffectScope
const open = () => {
  screen = effectScope()
  return screen.run(() => useVoiceTranscript(() => 'm1'))!
}
const transcript = (status: string, more = {}) => ({ success: true, transcript: { status, ...more } })

beforeEach(() => void vi.useFakeTimers())
afterEach(() => screen.stop())

it.each([
  ['a text', transcript('done', { text: 'Я за мостом' }), 'done', 'Я за мостом', ''],
  ['silence', transcript('done', { text: null }), 'done', '', ''],
  [
    'a long message',
    transcript('failed', { errorCode: 'AUDIO_TOO_LONG' }),
    'failed',
    '',
    'Слишком длинное сообщение для расшифровки',
  ],
  ['a refusal', { success: false, code: 'AUDIO_MISSING' }, 'failed', '', 'Запись недоступна'],
  ['no transcript at all', { success: true }, 'failed', '', 'Не удалось расшифровать, попробуйте позже'],
  ['a limit', createHttpError(429, {}), 'failed', '', 'Слишком много расшифровок, попробуйте позже'],
])('shows %s', async (_, answer, phase, text, failure) => {
  vi.spyOn(apiService, 'requestVoiceTranscript').mockResolvedValue(transcript('pending'))
  const poll = vi.spyOn(apiService, 'getVoiceTranscript')
  if (answer instanceof Error) poll.mockRejectedValue(answer)
  else poll.mockResolvedValue(answer)

  const voice = open()
  void voice.ask()
  await vi.advanceTimersByTimeAsync(1900)
  expect([voice.phase.value, poll.mock.calls]).toEqual(['pending', []])
  await vi.advanceTimersByTimeAsync(200)
  expect(voice).toMatchObject({ phase: { value: phase }, text: { value: text }, failure: { value: failure } })
})

it('gives up after four minutes, and asks no more once it is gone', async () => {
  vi.spyOn(apiService, 'requestVoiceTranscript').mockResolvedValue(transcript('pending'))
  const poll = vi.spyOn(apiService, 'getVoiceTranscript').mockResolvedValue(transcript('pending'))
  const voice = open()
  void voice.ask()
  await vi.advanceTimersByTimeAsync(239_000)
  expect(voice.phase.value).toBe('pending')
  await vi.advanceTimersByTimeAsync(4000)
  expect(voice.failure.value).toBe('Не удалось расшифровать, попробуйте позже')

  void voice.ask()
  await vi.advanceTimersByTimeAsync(3000)
  screen.stop()
  const { length } = poll.mock.calls
  await vi.advanceTimersByTimeAsync(9000)
  expect(poll.mock.calls.length).toBe(length)
})
