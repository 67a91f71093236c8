import { generateUuidV4 } from './generateUuidV4'

/**
 * Whoever hears no answer sends the same once more. By its key the service knows it, and carries it out only once.
 * It is to be forgotten as soon as the same content would mean something new.
 */
export function createResendKey(newKey = generateUuidV4) {
  let sent: { content: string; key: string } | undefined
  return {
    of(content: string): string {
      if (sent?.content !== content) sent = { content, key: newKey() }
      return sent.key
    },
    forget: () => void (sent = undefined),
  }
}
