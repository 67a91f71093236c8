/** The number that a bank has given a transfer, with plain blanks and none around it; empty when it can't be one. */
export function normalizeExternalReference(text: string): string {
  const reference = text.trim().replace(/\s/g, ' ')
  return /^[\p{L}\p{N} ._/-]{4,100}$/u.test(reference) ? reference : ''
}
