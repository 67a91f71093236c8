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

/** A text on its way to the listener. A browser may drop pieces that nobody holds, and then never tells their end. */
interface Speech {
  pieces: SpeechSynthesisUtterance[]
  end: (event: 'done' | 'error') => void
}
const speeches = new Set<Speech>()
let spoken = 0

// An iPhone lets a page speak only after it has begun to at somebody's touch.
if (navigator.vendor.startsWith('Apple')) {
  const begin = () => synthesis()?.speak(new SpeechSynthesisUtterance(''))
  window.addEventListener('click', begin, { once: true, capture: true })
}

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
    const language = utterance.language.replaceAll('_', '-')
    const tag = REGIONS[language] ?? language
    const voice =
      voices().find(({ lang }) => lang.toLowerCase() === tag.toLowerCase()) ??
      voices().find(({ lang }) => baseOf(lang) === baseOf(tag))

    const utteranceId = `web-${++spoken}`
    const texts = voice?.localService === false ? inPieces(utterance.text) : [utterance.text]
    const speech: Speech = {
      pieces: texts.map(text => {
        const piece = new SpeechSynthesisUtterance(text)
        piece.lang = tag
        piece.voice = voice ?? null
        piece.rate = utterance.rate || 1
        piece.pitch = utterance.pitch || 1
        piece.onerror = () => speech.end('error')
        return piece
      }),
      end: event => speeches.delete(speech) && tell({ event, utteranceId }),
    }
    speech.pieces[0]!.onstart = () => tell({ event: 'start', utteranceId })
    speech.pieces.at(-1)!.onend = () => speech.end('done')
    speeches.add(speech)
    for (const piece of speech.pieces) synthesis()!.speak(piece)
    return { success: true, message: 'Speaking', utteranceId }
  },

  /** Browsers say nothing of texts that had not begun. */
  cancel() {
    synthesis()?.cancel()
    for (const speech of speeches) speech.end('error')
  },
}

/** Cut where a word ends, if one does. */
const inPieces = (text: string) =>
  text.match(new RegExp(`.{1,${NETWORK_VOICE_LIMIT}}(?=\\s|$)|.{1,${NETWORK_VOICE_LIMIT}}`, 'gsu')) ?? [text]
