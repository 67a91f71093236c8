export const bytesToHex = (bytes: Uint8Array): string =>
  Array.from(bytes, byte => byte.toString(16).padStart(2, '0')).join('')

/** A word, such as "support.", and 32 hex digits that nobody can guess. */
export const randomKey = (word: string): string =>
  word + bytesToHex(crypto.getRandomValues(new Uint8Array(16)))
