import { ref } from 'vue'
import { generateUuidV4 } from './generateUuidV4'
import { keptText } from './keptText'
import { asRecord, parseJson } from './unknown'

/**
 * Whoever hears no answer sends the same once more. By its key the service knows it, and carries it out only once.
 * It is to be forgotten as soon as the same content would mean something new. With a `place` it is kept as long as the
 * text that it belongs to.
 */
export function createResendKey(newKey = generateUuidV4, place?: string) {
  const sent = place ? keptText(place) : ref('')
  return {
    of(content: string): string {
      const known = asRecord(parseJson(sent.value))
      const key = known.content === content ? String(known.key) : newKey()
      sent.value = JSON.stringify({ content, key })
      return key
    },
    forget: () => void (sent.value = ''),
  }
}
