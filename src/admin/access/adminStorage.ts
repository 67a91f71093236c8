import { localStore } from '@/lib/safeStorage'
import { asRecord, parseJson } from '@/lib/unknown'
import { decodeJwtPayload, readTokenExpiry } from '@/server/auth/tokens'
import { normalizeAdminProfile, type AdminProfile } from './adminAccess'

interface AdminToken {
  token: string
  /** What the token says; `expiresAt` in milliseconds since the epoch. */
  claims: { adminId: string; jti: string; expiresAt: number }
  recordKeys: {
    /** The profile of this token alone, so that no tab ever takes it for a later sign-in's. */
    profile: string
    /** Tells all tabs that the service has refused the token. */
    invalid: string
  }
}

export interface AdminSession extends AdminToken {
  profile: AdminProfile
}

/** The token that all tabs use, and its profile once more, which is all that earlier versions kept. */
const TOKEN = 'adminToken'
const PROFILE = 'admin'
/** Begins the records of every token. */
const RECORDS = 'adminSession'
export const isSessionKey = (key: string) => [TOKEN, PROFILE].includes(key) || key.startsWith(RECORDS)

const LONGEST_TOKEN = 16_384
/** Without control characters and broken letters, which no key may hold. */
const TOKEN_ID = /^[^\x00-\x1f\x7f\p{Surrogate}]{1,128}$/u

/** Refused tokens, in case that the storage takes no marks. */
const refusedHere = new Set<string>()

/** What the service gave as a token, expired or not; null for anything else. */
function parseToken(value: unknown): AdminToken | null {
  const token = typeof value === 'string' ? value.trim() : ''
  if (token.length > LONGEST_TOKEN || token.split('.').length !== 3) return null
  const payload = decodeJwtPayload(token)
  const adminId = String(payload?.adminId ?? '').trim()
  const jti = typeof payload?.jti === 'string' ? payload.jti.trim() : ''
  const expiresAt = readTokenExpiry(token)
  if (!adminId || !TOKEN_ID.test(jti) || expiresAt === null) return null
  const id = encodeURIComponent(jti)
  const recordKeys = { profile: `${RECORDS}Profile:${id}`, invalid: `${RECORDS}Invalid:${id}` }
  return { token, claims: { adminId, jti, expiresAt }, recordKeys }
}

/** The session, if the profile is that of the token. Whether it has run out only the service knows: a device's clock may be hours off. */
const joinSession = (token: AdminToken | null, profile: AdminProfile | null): AdminSession | null =>
  token && token.claims.adminId === profile?.id ? { ...token, profile } : null

export const readStoredToken = () => localStore.read(TOKEN)?.trim() || null

const isRefused = ({ token, recordKeys }: AdminToken) =>
  refusedHere.has(token) || ['revoked', token].includes(localStore.read(recordKeys.invalid) ?? '')

/** Whether the last sign-in was revoked and hasn't expired since. False after a sign-out, which removes the token. */
export function wasSignInRevoked(): boolean {
  const token = parseToken(readStoredToken())
  return Boolean(token && isRefused(token) && token.claims.expiresAt > Date.now())
}

/** The administrator's session as it is stored now, in this tab or another. */
export function readAdminSession(): AdminSession | null {
  const token = parseToken(readStoredToken())
  if (!token || isRefused(token)) return null
  const record = parseJson(localStore.read(token.recordKeys.profile))
  const { token: owner, profile } = asRecord(record)
  if (record && owner !== token.token) return null
  return joinSession(token, normalizeAdminProfile(record ? profile : parseJson(localStore.read(PROFILE))))
}

const writeRecord = ({ token, profile, recordKeys }: AdminSession) =>
  localStore.write(recordKeys.profile, JSON.stringify({ token, profile }))

/** Stores the administrator's newest profile. False when the storage refuses it. */
export function writeProfile(session: AdminSession): boolean {
  if (!writeRecord(session)) return false
  localStore.write(PROFILE, JSON.stringify(session.profile))
  return true
}

/** Stores a new sign-in in place of the one before; null, with that one still in use, when this is impossible. */
export function writeAdminSession(token: unknown, profile: unknown): AdminSession | null {
  const session = joinSession(parseToken(token), normalizeAdminProfile(profile))
  if (!session) return null
  const before = parseToken(readStoredToken())
  // The record comes first: from the moment the token is there, other tabs use both.
  if (!writeRecord(session) || !localStore.write(TOKEN, session.token)) {
    localStore.remove(session.recordKeys.profile)
    return null
  }
  localStore.write(PROFILE, JSON.stringify(session.profile))
  refusedHere.delete(session.token)
  localStore.remove(session.recordKeys.invalid)
  if (before?.token !== session.token) removeRecords(before)
  return session
}

function removeRecords(token: AdminToken | null) {
  if (token) Object.values(token.recordKeys).forEach(localStore.remove)
}

/** No tab uses this token any more. It stays stored, so that the service can still be told of a sign-out. */
export function refuseToken(value: string) {
  const token = parseToken(value)
  if (!token) return
  refusedHere.add(token.token)
  localStore.write(token.recordKeys.invalid, 'revoked')
  localStore.remove(token.recordKeys.profile)
  if (readStoredToken() === token.token) localStore.remove(PROFILE)
}

export function removeAdminSession() {
  removeRecords(parseToken(readStoredToken()))
  localStore.remove(TOKEN)
  localStore.remove(PROFILE)
}
