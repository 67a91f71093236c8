import { generateUuidV4 } from './generateUuidV4'
import { sessionStore } from './safeStorage'
import { asRecord, parseJson } from './unknown'

/**
 * Whoever hears no answer sends the same once more. By its key the service knows it, and carries it out only once.
 * It is to be forgotten as soon as the same content would mean something new. With a `place` in the storage of the tab
 * it outlives a reload.
 */
export function createResendKey(newKey = generateUuidV4, place?: string) {
  let sent = asRecord(parseJson((place && sessionStore.read(place)) || ''))
  return {
    of(content: string): string {
      if (sent.content !== content) sent = { content, key: newKey() }
      if (place) sessionStore.write(place, JSON.stringify(sent))
      return String(sent.key)
    },
    forget() {
      sent = {}
      if (place) sessionStore.remove(place)
    },
  }
}
