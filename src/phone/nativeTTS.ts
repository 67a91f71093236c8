/*
 * Speaks texts through the Android plugin where there is one and through the page's speech
 * synthesis otherwise, also when the plugin fails. Each text needs an audio permit and remembers
 * the generation in which it was asked for; after every wait both are checked again, so that a
 * call, a stop or a newer text ends it. Progress from either side goes to the same listeners. The
 * beginning of a critical audio session stops whatever is being said.
 */
import { createListeners } from '@/lib/createListeners'
import { codedError } from '@/lib/codedError'
import { devicePlatform, isNativeShell, nativePlugin } from '@/lib/nativeShell'
import { phoneAnswer } from '@/lib/phoneAnswer'
import { singleFlight } from '@/lib/singleFlight'
import { logger } from '@/server/logger'
import {
  captureAudioPermit,
  CRITICAL_SESSION_EVENT,
  isAudioPermitCurrent,
} from '@/server/sounds/criticalAudioSession'
import { pageSpeech, type SpeechProgress, type Utterance } from './pageSpeech'

interface SpeechStatus {
  initialized: boolean
  russianAvailable: boolean
  currentLanguage?: string
}

interface SpeechReply {
  success: boolean
  /** A call, a stop or a newer text came in between. */
  cancelled?: boolean
  message?: string
  utteranceId?: string
}

interface SpeechPlugin {
  checkStatus(): Promise<SpeechStatus>
  speak(utterance: Utterance): Promise<SpeechReply>
  stop(): Promise<{ success: boolean }>
  isSpeaking(): Promise<{ speaking: boolean }>
  setLanguage(options: { language: string; country: string }): Promise<SpeechReply>
  addListener(name: 'ttsProgress', handler: (progress: SpeechProgress) => void): Promise<unknown>
}

const INTERRUPTED: SpeechReply = { success: false, cancelled: true, message: 'Speech interrupted' }
const phone = nativePlugin<SpeechPlugin>('NativeTTS')
/**
 * The shell on other systems than Android speaks through the page as well.
 */
const phoneSpeaks = () => isNativeShell() && devicePlatform() === 'android'

const listeners = createListeners<SpeechProgress>(error =>
  logger.error('A listener to speech failed:', error),
)

/**
 * Stays false while the phone reports that its speech is not initialized, so the next init asks
 * once more.
 */
let isReady = false
/**
 * Keeps a repeated init from adding a second listener, which would report each progress twice.
 */
let hearing: Promise<unknown> | undefined
/** Raised by every stop and by every text that silences the one before it. */
let generation = 0

const init = singleFlight(async () => {
  if (isReady) return
  if (phoneSpeaks()) {
    try {
      await (hearing ??= phoneAnswer(() => phone.addListener('ttsProgress', listeners.tell)))
      isReady = (await phoneAnswer(() => phone.checkStatus())).initialized
      return
    } catch (error) {
      logger.warn('Native TTS init failed, using web fallback:', error)
    }
  }
  isReady = pageSpeech.isSupported()
  if (isReady) pageSpeech.russianVoice()
  else logger.warn('Web Speech API not available')
})

/**
 * Null sends the caller on to the page's speech, so a failure here does not end the attempt.
 */
async function speakByPhone(utterance: Utterance): Promise<SpeechReply | null> {
  try {
    return await phone.speak(utterance)
  } catch (error) {
    logger.warn('Native speak failed, using web fallback:', error)
    return null
  }
}

async function silencePhone(): Promise<boolean> {
  // Where the phone does not speak there is nothing to silence, and that counts as success.
  if (!phoneSpeaks()) return true
  try {
    return (await phoneAnswer(() => phone.stop())).success
  } catch (error) {
    logger.warn('Native speech stop failed', error)
    return false
  }
}

/** Everything the application says aloud. It keeps silent while somebody talks in a call or with the assistant. */
export const nativeTTS = {
  isPlaybackSupported: () => phoneSpeaks() || pageSpeech.isSupported(),

  init: () => init(),

  async checkStatus(): Promise<SpeechStatus> {
    if (phoneSpeaks()) {
      try {
        return await phoneAnswer(() => phone.checkStatus())
      } catch (error) {
        logger.warn('Native speech status unavailable:', error)
      }
    }
    const currentLanguage = pageSpeech.russianVoice()?.lang ?? 'unknown'
    // A voice with ru-RU passes this test; "unknown", used when there is no voice, does not.
    return { initialized: isReady, russianAvailable: currentLanguage.startsWith('ru'), currentLanguage }
  },

  async speak(
    text: string,
    { rate = 1, pitch = 1, language = 'ru', flush = true }: Partial<Omit<Utterance, 'text'>> = {},
  ): Promise<SpeechReply> {
    if (!text) return { success: false, message: 'Empty text' }
    const permit = captureAudioPermit()
    if (!permit) return INTERRUPTED
    // A text that may wait shares the current number. If the generation is 4, it stays valid
    // beside the text before it until a stop or a flushing text makes it 5.
    const mine = flush ? ++generation : generation
    const isCurrent = () => mine === generation && isAudioPermitCurrent(permit)

    await init()
    if (!isCurrent()) return INTERRUPTED
    // Needed even when the phone speaks, since an earlier text may have fallen back to the page.
    if (flush) pageSpeech.cancel()
    const utterance = { text, rate, pitch, language, flush }
    if (phoneSpeaks()) {
      const reply = await speakByPhone(utterance)
      // A call may have begun before the phone did.
      if (!isAudioPermitCurrent(permit)) await silencePhone()
      // When only a newer text came in between, the phone was not silenced above, as that could
      // cut off the newer one.
      if (!isCurrent()) return INTERRUPTED
      // A refusal without an error is treated like a failure: the page speaks instead.
      if (reply?.success) return reply
    }
    return pageSpeech.speak(utterance, listeners.tell)
  },

  async stop(): Promise<SpeechReply> {
    // Raising the number also ends texts that are still waiting for init or for the phone.
    const mine = ++generation
    pageSpeech.cancel()
    const silent = await silencePhone()
    // A text or another stop that arrived during the wait makes this false, because silence can no
    // longer be promised.
    const success = silent && mine === generation && !pageSpeech.isSpeaking()
    return { success, message: success ? 'Stopped' : 'Speech playback stop failed' }
  },

  async isSpeaking(): Promise<{ speaking: boolean }> {
    // A speaking page settles the question, even on a phone, because it takes over when the plugin
    // fails.
    if (pageSpeech.isSpeaking() || !phoneSpeaks()) return { speaking: pageSpeech.isSpeaking() }
    const reply = await phoneAnswer(() => phone.isSpeaking()).catch(() => null)
    if (typeof reply?.speaking === 'boolean') return { speaking: reply.speaking }
    throw codedError('VOICE_PLAYBACK_STATUS_FAILED', 'Speech playback status unavailable')
  },

  async setLanguage(language: string, country = 'RU'): Promise<SpeechReply> {
    // In a browser this is false and after an error null; both lead to the same message below.
    const reply = phoneSpeaks() && (await phone.setLanguage({ language, country }).catch(() => null))
    return reply || { success: false, message: 'Not supported in web' }
  },

  /** Returns the end of the listening. */
  onProgress: listeners.add,
}

// Only the beginning of a session matters here; what was interrupted is not taken up again at its
// end.
window.addEventListener(CRITICAL_SESSION_EVENT, ({ detail }) => {
  if (detail.active) void nativeTTS.stop()
})
