import { ref } from 'vue'
import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { lenient, object } from '@/lib/defineContract'
import { pause } from '@/lib/pause'
import { asRecord } from '@/lib/unknown'
import { useLatest, type Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { refusalCode, statusOf } from '@/server/api/requestErrors'
import t from './transcriptTexts'

const Transcript = object({
  transcript: object({
    status: v.picklist(['pending', 'done', 'failed']),
    text: lenient(v.string()),
    errorCode: lenient(v.string()),
  }),
})

const POLL_MS = 2000
const PATIENCE_MS = 240_000

/** Asks for the text of a voice message until the service has written it down. */
async function writeDown(messageId: string, run: Run): Promise<string> {
  const askedAt = performance.now()
  let reply = await apiService.requestVoiceTranscript(messageId)
  for (;;) {
    const { status, text, errorCode } = v.parse(Transcript, accepted(reply)).transcript
    if (status === 'done') return text ?? ''
    if (status === 'failed') throw codedError(errorCode ?? '')
    await pause(POLL_MS, run.signal)
    if (!run.current) return ''
    if (performance.now() - askedAt > PATIENCE_MS) throw codedError('SPEECH_TIMEOUT')
    reply = await apiService.getVoiceTranscript(messageId)
  }
}

const REASONS = {
  AUDIO_TOO_LONG: 'tooLong',
  AUDIO_MISSING: 'noAudio',
  AUDIO_TOO_LARGE: 'noAudio',
  TRANSCRIPT_RATE_LIMITED: 'rateLimited',
  SPEECH_UNAVAILABLE: 'unavailable',
  SPEECH_BUSY: 'unavailable',
} as const

function reasonFor(error: unknown) {
  const code = refusalCode(error) || asRecord(error).code
  if (Object.hasOwn(REASONS, String(code))) return t(REASONS[code as keyof typeof REASONS])
  return t(statusOf(error) === 429 ? 'rateLimited' : 'failed')
}

export function useVoiceTranscript(messageId: () => string) {
  const phase = ref<'idle' | 'pending' | 'done' | 'failed'>('idle')
  const text = ref('')
  const failure = ref('')
  const asking = useLatest()

  async function ask() {
    const run = asking.start()
    phase.value = 'pending'
    failure.value = ''
    try {
      const written = await writeDown(messageId(), run)
      if (!run.current) return
      text.value = written
      phase.value = 'done'
    } catch (error) {
      if (!run.current) return
      failure.value = reasonFor(error)
      phase.value = 'failed'
    }
  }
  return { phase, text, failure, ask }
}
