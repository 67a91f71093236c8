/** An origin that can't exist: whatever leads elsewhere leaves it. */
const HERE = 'https://kivrel.invalid'
const SIGN_IN_PAGES = ['/login', '/register', '/forgot-password', '/reset-password']

const UNSAFE = /^\/\/|[\\\x00-\x1f\x7f]/

/** Where to go after signing in: the value of `redirect` if it leads to a screen of this application, else null. */
export function safeReturnPath(value: unknown): string | null {
  if (typeof value !== 'string' || value.length > 4096 || value.trim() !== value) return null
  if (!value.startsWith('/') || UNSAFE.test(value)) return null
  try {
    const { origin, pathname, search, hash } = new URL(value, HERE)
    const path = decodeURIComponent(pathname)
    if (origin !== HERE || UNSAFE.test(path)) return null
    if (SIGN_IN_PAGES.includes(path.replace(/\/+$/, '').toLowerCase())) return null
    return pathname + search + hash
  } catch {
    return null
  }
}
