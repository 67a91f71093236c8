import { codedError } from '@/lib/codedError'

const ACCOUNT_ID = /^[\w.:-]{1,128}$/
const SIGN_IN_ID = /^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/

const asText = (value: unknown) => (value === null || value === undefined ? '' : String(value).trim())

/** The account id as the service writes it, or null. */
export function normalizeAccountId(value: unknown): string | null {
  const id = asText(value)
  return ACCOUNT_ID.test(id) ? id : null
}

/** The id of one sign-in, which its tokens carry as `sid` through every renewal, or null. */
export function normalizeSignInId(value: unknown): string | null {
  const id = asText(value).toLowerCase()
  return SIGN_IN_ID.test(id) ? id : null
}

/** What a token says, unchecked: only the service can tell whether it is genuine. */
export function decodeJwtPayload(token: unknown): Record<string, unknown> | null {
  const part = typeof token === 'string' ? (token.split('.')[1] ?? '') : ''
  if (!/^[\w-]+$/.test(part)) return null
  try {
    const payload: unknown = JSON.parse(atob(part.replaceAll('-', '+').replaceAll('_', '/')))
    return payload && typeof payload === 'object' ? (payload as Record<string, unknown>) : null
  } catch {
    return null
  }
}

export function readTokenUserId(token: unknown): string | null {
  const payload = decodeJwtPayload(token)
  return normalizeAccountId(payload?.id ?? payload?.user_id ?? payload?.userId ?? payload?.sub)
}

/**
 * Throws when a reply names another account than the token does: a faulty proxy may have mixed up replies, and that
 * must not sign anybody in as somebody else.
 */
export function assertTokenOwner(ownToken: unknown, accountId: unknown) {
  const [own, told] = [readTokenUserId(ownToken), normalizeAccountId(accountId)]
  if (own && told && own !== told) throw codedError('REPLY_TO_SOMEBODY_ELSE')
}

export interface TokenIdentity {
  readonly userId: string
  readonly sessionId: string
}

/** Whose token it is and of which sign-in. */
export function readTokenIdentity(token: unknown): TokenIdentity | null {
  const userId = readTokenUserId(token)
  const sessionId = normalizeSignInId(decodeJwtPayload(token)?.sid)
  return userId && sessionId ? { userId, sessionId } : null
}

/** The user id for the push service, which knows only the claim `id`. */
export function tokenUserId(token: unknown): string | null {
  return asText(decodeJwtPayload(token)?.id) || null
}

/** When the token ends, in milliseconds since the epoch, or null when it doesn't say. */
export function readTokenExpiry(token: unknown): number | null {
  const expiry = Number(decodeJwtPayload(token)?.exp) * 1000
  return Number.isFinite(expiry) ? expiry : null
}
