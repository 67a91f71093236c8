import { bytesToHex } from './randomKey'

function randomBytes() {
  const bytes = new Uint8Array(16)
  return globalThis.crypto?.getRandomValues?.(bytes) ?? bytes.map(() => Math.floor(Math.random() * 256))
}

/** A new id. Browsers offer theirs only on https and on localhost, and older ones not at all. */
export function generateUuidV4(): string {
  const offered = globalThis.crypto?.randomUUID?.()
  if (offered) return offered
  const bytes = randomBytes()
  bytes[6] = (bytes[6]! & 0x0f) | 0x40
  bytes[8] = (bytes[8]! & 0x3f) | 0x80
  return bytesToHex(bytes).replace(/^(.{8})(.{4})(.{4})(.{4})(.{12})$/, '$1-$2-$3-$4-$5')
}
