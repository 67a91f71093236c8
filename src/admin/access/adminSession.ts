import { shallowReadonly, shallowRef } from 'vue'
import { hasCode } from '@/lib/codedError'
import { listen } from '@/lib/listen'
import { singleFlight } from '@/lib/singleFlight'
import { asRecord, parseJson } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { buildApiUrl } from '@/server/apiAddress'
import { normalizeAdminProfile, type AdminProfile } from './adminAccess'
import {
  isSessionKey,
  readAdminSession,
  readStoredToken,
  refuseToken,
  removeAdminSession,
  writeAdminSession,
  writeProfile,
  type AdminSession,
} from './adminStorage'

export { readAdminSession }

/** How long other tabs' changes are left to come together. */
const ADMIN_SESSION_STORAGE_DEBOUNCE_MS = 50
const ANSWER_LIMIT_MS = 5000
const FRESH_MS = 60_000

/**
 * "local": stored, but not confirmed by the service yet. "stale": the service gave no verdict at last, and the
 * administrator goes on.
 */
type AdminSessionStatus = 'empty' | 'local' | 'refreshing' | 'verified' | 'stale'

const shownProfile = shallowRef<AdminProfile | null>(null)
const shownStatus = shallowRef<AdminSessionStatus>('empty')
const shownSignIn = shallowRef('')
export const adminProfile = shallowReadonly(shownProfile)
export const adminSessionStatus = shallowReadonly(shownStatus)
/** The sign-in that the screens belong to, by the id of its token; empty without one. */
export const adminSignInId = shallowReadonly(shownSignIn)

/** The token that the service has confirmed last. */
let confirmed = { token: '', at: 0 }

function show(profile: AdminProfile | null, status: AdminSessionStatus) {
  shownStatus.value = status
  shownSignIn.value = (profile && readAdminSession()?.claims.jti) ?? ''
  // Screens load anew when the profile changes; a check that finds the same one is no reason for that.
  if (JSON.stringify(profile) !== JSON.stringify(shownProfile.value)) shownProfile.value = profile
}

/** Takes over a sign-in; `verified` when it comes straight from the service. Null when it can't be kept. */
export function storeAdminSession(token: unknown, given: unknown, { verified = false } = {}) {
  const session = writeAdminSession(token, given)
  if (!session) return null
  if (verified) confirmed = { token: session.token, at: Date.now() }
  show(session.profile, verified ? 'verified' : 'local')
  return session
}

/** The service has refused this token: no tab uses it any more. */
export function invalidateAdminToken(token: string) {
  refuseToken(token)
  if (!readAdminSession()) show(null, 'empty')
}

interface Answer {
  status?: number
  /** Why there is no status. */
  reason?: 'timeout' | 'transport'
  reply?: Record<string, unknown>
}

/** Asks the service in the administrator's name. A reply that breaks off on the way is no answer. */
async function ask(method: 'GET' | 'POST', path: string, token: string): Promise<Answer> {
  try {
    return await withDeadline(ANSWER_LIMIT_MS, async signal => {
      const response = await fetch(buildApiUrl(path), {
        method,
        headers: { Authorization: `Bearer ${token}` },
        cache: 'no-store',
        redirect: 'error',
        keepalive: method === 'POST', // a sign-out may outlive the page
        signal,
      })
      const { status } = response
      return { status, reply: status === 200 ? asRecord(parseJson(await response.text())) : {} }
    })
  } catch (error) {
    return { reason: hasCode(error, 'DEADLINE_EXCEEDED') ? 'timeout' : 'transport' }
  }
}

type AdminSessionResult =
  | { kind: 'verified'; profile: AdminProfile; cached?: true }
  /** The service gave no verdict: the session stays. */
  | { kind: 'stale'; profile: AdminProfile; status?: number; reason?: Answer['reason'] }
  /** The service refused the token, or what it sent was no answer to it. */
  | { kind: 'revoked' | 'invalid'; status?: number }
  /** Another sign-in has taken its place meanwhile. */
  | { kind: 'superseded' }

const check = singleFlight(async ({ token }: AdminSession): Promise<AdminSessionResult> => {
  const { status = 0, reason, reply } = await ask('GET', '/api/v1/admin/profile', token)
  if (readStoredToken() !== token) return { kind: 'superseded' }
  // Another tab may have seen the token refused during the request.
  const session = readAdminSession()
  if (session && (!status || status === 429 || status >= 500)) {
    show(session.profile, 'stale')
    return { kind: 'stale', profile: session.profile, status, reason }
  }
  const profile = reply?.success === true ? normalizeAdminProfile(reply.admin) : null
  if (session && profile?.id === session.claims.adminId && writeProfile({ ...session, profile })) {
    confirmed = { token, at: Date.now() }
    show(profile, 'verified')
    return { kind: 'verified', profile }
  }
  invalidateAdminToken(token)
  return { kind: [401, 403, 423].includes(status) ? 'revoked' : 'invalid', status }
})
let checkedToken = ''

/** Asks the service whether the stored session still holds; `force` also when it has just said so. */
export async function verifyAdminSession({ force = false } = {}): Promise<AdminSessionResult> {
  const session = readAdminSession()
  if (!session) {
    show(null, 'empty')
    return { kind: 'invalid' }
  }
  const { token, profile } = session
  if (!force && confirmed.token === token && Math.abs(Date.now() - confirmed.at) < FRESH_MS) {
    show(profile, 'verified')
    return { kind: 'verified', profile, cached: true }
  }
  // Rights that could not be confirmed stay so until a check has succeeded.
  if (shownStatus.value !== 'stale') show(profile, 'refreshing')
  if (checkedToken !== token) check.forget()
  checkedToken = token
  return check(session)
}

/** Signs the administrator out here at once, whatever the service answers. */
export async function logoutAdminSession() {
  const token = readStoredToken()
  const asked = token && ask('POST', '/api/v1/admin/logout', token)
  removeAdminSession()
  show(null, 'empty')
  if (!asked) return { kind: 'local-only' as const }
  const { status = 0, reason, reply } = await asked
  const isAcknowledged = [401, 423].includes(status) || reply?.success === true
  return { kind: isAcknowledged ? ('acknowledged' as const) : ('unconfirmed' as const), status, reason }
}

/** Whether another tab has changed the administrator's session. */
const isAdminSessionStorageChange = ({ key, storageArea }: StorageEvent) =>
  storageArea === localStorage && (key === null || isSessionKey(key))

let settling: ReturnType<typeof setTimeout> | undefined
listen(window, 'storage', event => {
  if (!isAdminSessionStorageChange(event)) return
  clearTimeout(settling)
  settling = setTimeout(() => {
    confirmed = { token: '', at: 0 }
    const session = readAdminSession()
    show(session?.profile ?? null, session ? 'local' : 'empty')
  }, ADMIN_SESSION_STORAGE_DEBOUNCE_MS)
})
