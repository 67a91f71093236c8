import { readonly, ref } from 'vue'
import { pause } from '@/lib/pause'
import { useLatest, type Run } from '@/lib/useLatest'
import type { nativeTTS } from '@/phone/nativeTTS'
import type { SpeechProgress } from '@/phone/pageSpeech'
import { splitSpeechChunks } from './spokenText'

const POLL_MS = 400
/** An engine that is silent for so long hasn't begun at all. */
const START_GRACE_MS = 2500

type Engine = Pick<typeof nativeTTS, 'speak' | 'stop' | 'isSpeaking' | 'onProgress'>

/** Reads long texts aloud, piece by piece. Not every engine tells when it is done, so it is asked as well. */
export function createAssistantSpeechQueue(engine: Engine) {
  const reading = useLatest()
  const isSpeaking = ref(false)

  /** Null where the engine doesn't know. */
  async function askLater({ signal }: Run): Promise<boolean | null> {
    await pause(POLL_MS, signal)
    return engine.isSpeaking().then(
      ({ speaking }) => speaking,
      () => null,
    )
  }

  /** False when the pieces after it needn't be tried. */
  async function say(piece: string, language: string, run: Run): Promise<boolean> {
    // All of it: an engine may be done before it has said what it calls the piece.
    const told: SpeechProgress[] = []
    const end = engine.onProgress(progress => void told.push(progress))
    const begun = Date.now()
    try {
      const { success, utteranceId } = await engine.speak(piece, { language })
      const hasTold = (event: SpeechProgress['event']) =>
        told.some(
          progress => progress.event === event && (!utteranceId || progress.utteranceId === utteranceId),
        )
      let speaks: boolean | null = null
      let isHeard = false
      while (success && run.current) {
        if (hasTold('done')) return true
        if (hasTold('error')) return false
        isHeard ||= speaks === true || hasTold('start')
        if (speaks === false && (isHeard || Date.now() - begun >= START_GRACE_MS)) return isHeard
        speaks = await askLater(run)
      }
      return false
    } finally {
      end()
    }
  }

  /** The engine doesn't stop: it speaks until it has ended by itself. */
  async function followToSilence(run: Run) {
    while (run.current && isSpeaking.value) {
      const speaks = await askLater(run)
      if (speaks === false && run.current) isSpeaking.value = false
    }
  }

  return {
    isSpeaking: readonly(isSpeaking),

    /** Only the newest text is read. */
    async speak(text: string, language: string) {
      if (!text.trim()) return
      const run = reading.start()
      const wasSpeaking = isSpeaking.value
      isSpeaking.value = true
      const { success } = await engine.stop()
      if (!success && wasSpeaking) return followToSilence(run)
      for (const piece of success ? splitSpeechChunks(text) : []) {
        if (!run.current || !(await say(piece, language, run))) break
      }
      if (run.current) isSpeaking.value = false
    },

    /** Whether it is silent now. */
    async stop(): Promise<boolean> {
      const run = reading.start()
      const { success } = await engine.stop()
      if (!success) void followToSilence(run)
      else if (run.current) isSpeaking.value = false
      return success
    },
  }
}
