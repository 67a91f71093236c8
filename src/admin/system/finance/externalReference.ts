import { withPlainBlanks } from '../../frame/withPlainBlanks'

/** The number that a bank has given a transfer, without blanks around it; empty when it can't be one. */
export function normalizeExternalReference(text: string): string {
  const reference = withPlainBlanks(text)
  return /^[\p{L}\p{N} ._/-]{4,100}$/u.test(reference) ? reference : ''
}
