/* Imported by the service, too: both hide the same, and nothing else belongs in here. */

const HIDDEN = '[REDACTED]'
const NOT_HIDDEN = String.raw`(?!\[REDACTED\])`

const NAMES_IN_ADDRESS =
  'access_token|refresh_token|id_token|api_key|token|secret|password|passwd|passphrase|credential|private_key'
const NAMES =
  'authorization|(?:access|refresh|id)[_-]?token|(?:api|private)[_-]?key|token|secret|password|passwd|passphrase|credential|cookie'
/** In quotes it may hold blanks and commas, and the quotes may stand behind a backslash. */
const VALUE = String.raw`\\*"[^"\r\n]+"?|\\*'[^'\r\n]+'?|[^\s,;]{4,}`

/** To its end, or all that is left of it. */
const PRIVATE_KEY = /-----BEGIN [^-\r\n]*PRIVATE KEY-----[^]*?(?:-----END [^-\r\n]*-----|$)/gi
const CREDENTIALS = new RegExp(
  [
    String.raw`\bBearer\s+${NOT_HIDDEN}\S{8,}`,
    String.raw`\beyJ[\w-]{8,}\.[\w-]{8,}\.[\w-]{8,}\b`,
    String.raw`\bsk-(?:proj-)?[\w-]{8,}`,
    String.raw`(?:[?&]|\b)(?:${NAMES_IN_ADDRESS})=${NOT_HIDDEN}[^&#\s]{4,}`,
    // Of the values of a cookie any may be the secret one.
    String.raw`\bcookie\s*[:=]\s*${NOT_HIDDEN}[^\r\n"']{4,}`,
    String.raw`(?:\b(?:${NAMES})\b[\\"']*\s*[:=]\s*)+${NOT_HIDDEN}(?:(?:Bearer|Basic)\s+)?(?:${VALUE})`,
  ].join('|'),
  'gi',
)

/** Control characters but for tabs and line breaks, and those that turn the reading around. */
const UNSEEN = /[\0-\x08\v\f\x0e-\x1f\x7f\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069]/g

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
    safe = safe.replace(pattern, (found, at: number) => {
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
