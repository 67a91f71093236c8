import type { ChatMessage } from '@/server/device/chatMessages'

const BREATH_MS = 300

/** Voice messages are heard one after the other. */
export function playNextVoice(ended: ChatMessage, list: readonly ChatMessage[]) {
  const place = list.findIndex(({ id }) => id === ended.id)
  const next = list.slice(place + 1).find(message => message.voice_url)
  if (!next || place < 0) return
  setTimeout(() => dispatchEvent(new CustomEvent('voicePlayer:play', { detail: next.id })), BREATH_MS)
}
