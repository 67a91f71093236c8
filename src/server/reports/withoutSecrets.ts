const HIDDEN = '***'
const NAMES = 'password|token|secret|credential|authorization|cookie|api_?key'
const SECRET_NAME = new RegExp(NAMES, 'i')
/** In quotes it may hold others, behind a backslash, or behind more where one JSON text stands in another. */
const VALUE = String.raw`"(?:\\.|[^"\\])*|'(?:\\.|[^'\\])*|\\+"(?:\\{2,}"|[^"])*|[^\s,;&}]+`
/** As in `"newPassword":"…"` or `token=…`; a text that was cut short may lack the last quote. */
const NAMED_SECRET = new RegExp(`((?:${NAMES})\\w*\\\\*["']?\\s*[:=]\\s*)(?:${VALUE})`, 'gi')
/** What follows the path holds codes of letters, tokens of other services, or what somebody has written. */
const END_OF_ADDRESS = /(\/[^\s/?#"<>]*)[?#][^\s"<>]*/g
const SIGN_IN_TOKEN = /\b(?:eyJ|Bearer\s+)[\w.~+/-]+/g

/** A copy that may leave the device. Throws when the value can't be written as JSON. */
export function withoutSecrets<T extends object>(value: T): T {
  const safe = JSON.stringify(value, (name, part: unknown) => {
    if (SECRET_NAME.test(name)) return HIDDEN
    if (typeof part !== 'string') return part
    return part
      .replace(END_OF_ADDRESS, '$1')
      .replace(SIGN_IN_TOKEN, HIDDEN)
      .replace(NAMED_SECRET, `$1${HIDDEN}`)
  })
  return JSON.parse(safe) as T
}
