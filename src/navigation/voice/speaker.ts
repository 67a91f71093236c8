import { interfaceLocale } from '@/lib/texts'
import { nativeTTS } from '@/phone/nativeTTS'
import { logger } from '@/server/logger'
import { isCriticalAudioSessionActive } from '@/server/sounds/criticalAudioSession'
import { NAV_CONFIG } from '../navConfig'
import { recentSpeed } from './userSpeed'

const NOTHING = { text: '', at: 0 }

let enabled = true
let last = NOTHING

/** Makes the first words come without delay. */
export async function initVoice() {
  await nativeTTS.init()
  await nativeTTS.setLanguage('ru', 'RU')
}

export const getVoiceEnabled = () => enabled

export async function setVoiceEnabled(wanted: boolean) {
  enabled = wanted
  if (!enabled) await nativeTTS.stop()
}

interface Manner {
  /** Say it even if it has just been said. */
  forced?: boolean
  /** Let what is being said end first. */
  afterwards?: boolean
}

/** Says something to the driver, if they want to hear it and are not in a call. Never rejects. */
export async function speak(text: string, { forced = false, afterwards = false }: Manner = {}) {
  const words = speakable(text)
  if (!enabled || !words || isCriticalAudioSessionActive()) return
  if (!forced && wasJustSaid(words)) return
  last = { text: words, at: Date.now() }
  try {
    await nativeTTS.speak(words, { language: interfaceLocale.value, flush: !afterwards })
  } catch (error) {
    logger.warn('⚠️ Native TTS error:', error)
  }
}

/** Ends what is being said, with all memory of it. */
export function endSpeech() {
  last = NOTHING
  void nativeTTS.stop()
}

/** Whoever stands in a jam would otherwise hear the same turn again and again. */
function wasJustSaid(words: string) {
  const speed = recentSpeed(10_000)
  const isStanding = speed !== null && speed < NAV_CONFIG.minSpeedForVoice
  return words === last.text && Math.abs(Date.now() - last.at) < (isStanding ? 60_000 : 8000)
}

/** Names of streets come from outside: without markup and signs that a voice would read out. */
const speakable = (text: string) =>
  text
    .replace(/<[^>]*>/g, '')
    .replace(/&[^;]*;/g, '')
    .replace(/[^\p{L}\p{N}\s.,!?()-]/gu, '')
    .trim()
    .slice(0, 500)
