export interface SpeechProgress {
  event: 'start' | 'done' | 'error'
  utteranceId: string
}

export interface Utterance {
  text: string
  /** "ru", "en" or a full tag such as "en-US". */
  language: string
  rate: number
  pitch: number
  /** Whether it silences what is being said instead of waiting for its end. */
  flush: boolean
}

const REGIONS: Record<string, string> = { en: 'en-US', ru: 'ru-RU' }
/** Voices from the network fall silent in the middle of anything longer, and never say so. */
const NETWORK_VOICE_LIMIT = 200

const synthesis = () => window.speechSynthesis as SpeechSynthesis | undefined
const voices = () => synthesis()?.getVoices() ?? []
const baseOf = (tag: string) => tag.toLowerCase().split('-')[0]

/** A browser may drop what nobody holds, and then never tells its end. */
const held = new Set<SpeechSynthesisUtterance>()
let spoken = 0

/** Speech as the page itself can make it. */
export const pageSpeech = {
  isSupported: () =>
    typeof synthesis()?.speak === 'function' &&
    typeof synthesis()?.cancel === 'function' &&
    typeof window.SpeechSynthesisUtterance === 'function',

  isSpeaking: () => Boolean(synthesis()?.speaking || synthesis()?.pending),

  /** The first question makes a browser look for its voices. */
  russianVoice: () =>
    voices().find(voice => baseOf(voice.lang) === 'ru') ??
    voices().find(voice => voice.name.toLowerCase().includes('russian')) ??
    voices()[0],

  /** Hands the text over, and tells later how it went. */
  speak(utterance: Utterance, tell: (progress: SpeechProgress) => void) {
    if (!pageSpeech.isSupported()) return { success: false, message: 'Web Speech API not available' }
    if (utterance.flush) synthesis()!.cancel()

    const language = utterance.language.replace('_', '-')
    const tag = REGIONS[language] ?? language
    const voice =
      voices().find(({ lang }) => lang.toLowerCase() === tag.toLowerCase()) ??
      voices().find(({ lang }) => baseOf(lang) === baseOf(tag))

    const utteranceId = `web-${++spoken}`
    const pieces = voice?.localService === false ? inPieces(utterance.text) : [utterance.text]
    pieces.forEach((text, index) => {
      const piece = new SpeechSynthesisUtterance(text)
      piece.lang = tag
      piece.voice = voice ?? null
      piece.rate = utterance.rate || 1
      piece.pitch = utterance.pitch || 1
      const end = (event: 'done' | 'error') => () => {
        held.delete(piece)
        if (index === pieces.length - 1) tell({ event, utteranceId })
      }
      if (!index) piece.onstart = () => tell({ event: 'start', utteranceId })
      piece.onend = end('done')
      piece.onerror = end('error')
      held.add(piece)
      synthesis()!.speak(piece)
    })
    return { success: true, message: 'Speaking', utteranceId }
  },

  cancel: () => synthesis()?.cancel(),
}

/** Cut where a word ends, if one does. */
const inPieces = (text: string) =>
  text.match(new RegExp(`.{1,${NETWORK_VOICE_LIMIT}}(?=\\s|$)|.{1,${NETWORK_VOICE_LIMIT}}`, 'gsu')) ?? [text]
