import { asRecord } from '@/lib/unknown'
import type { MessageKey } from '../messages'

const MESSAGES: Record<string, MessageKey | null> = {
  VOICE_UNAVAILABLE: 'profile.assistant.voiceUnavailable',
  VOICE_PERMISSION_DENIED: 'profile.assistant.voicePermissionDenied',
  VOICE_NOTHING_HEARD: 'profile.assistant.voiceNothingHeard',
  VOICE_NETWORK: 'profile.assistant.voiceNetwork',
  VOICE_LANGUAGE: 'profile.assistant.voiceLanguage',
  VOICE_PLAYBACK_STOP_FAILED: 'profile.assistant.voicePlaybackStopFailed',
  VOICE_CANCELLED: null,
  VOICE_REPLACED: null,
}

/** Why a spoken question hasn't been written down; null when somebody has ended it. */
export function voiceErrorMessageKey(failure: unknown): MessageKey | null {
  const message = MESSAGES[String(asRecord(failure).code)]
  return message === undefined ? 'profile.assistant.voiceFailed' : message
}
