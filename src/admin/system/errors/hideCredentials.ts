/* Imported by the service, too: both hide the same, and nothing else belongs in here. */

const HIDDEN = '[REDACTED]'
const NOT_HIDDEN = String.raw`(?!\[REDACTED\])`

/** Also at the end of a longer name, such as `newPassword`. */
const NAMES =
  '(?:authorization|(?:(?:access|refresh|id)[_-]?)?token|(?:api|private|secret)[_-]?key|secret|password(?:[_-]?confirmation)?|passwd|pwd|passphrase|credential|cookie|пароль)'
const LABEL = String.raw`(?:${NAMES}[\\"']*\s*[:=]\s*)+${NOT_HIDDEN}`
/** It may hold blanks, commas and quotes of its own, and its quotes may stand behind backslashes themselves. */
const QUOTED = String.raw`(?<quote>\\*["'])(?!\k<quote>)(?:[^\r\n]*?[^\\\r\n]\k<quote>|[^\r\n]+)`

/** To its end, or all that is left of it. */
const PRIVATE_KEY = /-----BEGIN [^-\r\n]*PRIVATE KEY-----[^]*?(?:-----END [^-\r\n]*-----|$)/gi
const CREDENTIALS = new RegExp(
  [
    String.raw`\bBearer\s+${NOT_HIDDEN}\S{8,}`,
    String.raw`\beyJ[\w-]{8,}\.[\w-]{8,}\.[\w-]{8,}\b`,
    String.raw`\bsk-(?:proj-)?[\w-]{8,}`,
    // In an address, before its host.
    String.raw`:\/\/[^\s/:@]+:${NOT_HIDDEN}[^\s/@]+@`,
    // Of the values of a cookie any may be the secret one.
    String.raw`\bcookie\s*[:=]\s*${NOT_HIDDEN}[^\r\n"']{4,}`,
    LABEL + QUOTED,
    String.raw`[?&]?${NAMES}=${NOT_HIDDEN}[^&#\s]{4,}`,
    String.raw`${LABEL}(?:(?:Bearer|Basic)\s+)?[^\s,;]{4,}`,
  ].join('|'),
  'gi',
)

/** Whatever isn't seen, but for tabs and line breaks: it could hide a name, or turn the reading around. */
const UNSEEN = /(?![\t\n\r])[\p{Cc}\p{Default_Ignorable_Code_Point}]/gu

/** How far a secret that begins within the length may reach beyond it. */
const LONGEST = 4000

/**
 * What anybody may have reported, fit to be read: without its passwords, tokens and keys, and not longer than `length`.
 * The rest is cut off before the search, which would take minutes for a megabyte.
 */
export function hideCredentials(text: string, length: number): string {
  let safe = text.slice(0, length + LONGEST).replace(UNSEEN, '')
  /** Behind it, a secret that was cut in two may still be readable. */
  let end = length
  function hide(pattern: RegExp) {
    const before = end
    safe = safe.replace(pattern, (found: string, ...more: unknown[]) => {
      // It stands behind whatever the groups have found.
      const at = more.find(part => typeof part === 'number')!
      if (at < before) end += HIDDEN.length - Math.min(found.length, before - at)
      return HIDDEN
    })
  }
  // What is left on both sides of a secret can be another one.
  for (let before = ''; before !== safe;) {
    before = safe
    hide(PRIVATE_KEY)
    hide(CREDENTIALS)
  }
  return safe.slice(0, Math.min(end, length)).trim()
}
