import { AxiosError } from 'axios'
import { codedError, hasCode } from '@/lib/codedError'
import { asRecord } from '@/lib/unknown'

interface Failure {
  name?: unknown
  code?: unknown
  message?: unknown
  request?: unknown
  response?: unknown
  isAuthSessionStale?: unknown
}

const text = (value: unknown) => (typeof value === 'string' ? value.trim() : '')
const upper = (value: unknown) => text(value).toUpperCase()
const lower = (value: unknown) => text(value).toLowerCase()

/** A reply that belongs to an earlier sign-in; it counts as a cancellation. */
export const replyOfEarlierSignIn = () =>
  codedError('ERR_AUTH_SESSION_STALE', 'Authentication session changed while request was in flight', {
    isAuthSessionStale: true,
  })

/** Nobody waits for the result any more: it was given up, or the sign-in has changed. */
export function isCancellationError(
  error: unknown,
  options: { signal?: AbortSignal } | null = null,
): boolean {
  const { name, code, isAuthSessionStale } = (error ?? {}) as Failure
  return (
    options?.signal?.aborted === true ||
    name === 'AbortError' ||
    isAuthSessionStale === true ||
    ['ABORT_ERR', 'ERR_CANCELED', 'ERR_AUTH_SESSION_STALE'].includes(upper(code))
  )
}

export function isCanceledRequestError(error: unknown): boolean {
  const { name, message } = (error ?? {}) as Failure
  return (
    isCancellationError(error) ||
    ['cancelederror', 'aborterror'].includes(lower(name)) ||
    ['canceled', 'cancelled'].includes(lower(message))
  )
}

/** The service could not be reached, or did not answer in time. */
export function isNetworkError(error: unknown): boolean {
  const { code, message, request, response } = (error ?? {}) as Failure
  if (response || isCanceledRequestError(error)) return false
  return (
    ['ERR_NETWORK', 'ECONNABORTED', 'ETIMEDOUT'].includes(upper(code)) ||
    /network error|timeout|failed to fetch/.test(lower(message)) ||
    Boolean(request)
  )
}

export const isTransportFailure = (error: unknown): boolean =>
  error instanceof AxiosError && isNetworkError(error)

/** The status of the service's answer; 0 when there was none. */
export const statusOf = (error: unknown): number =>
  (error as { response?: { status?: number } } | null)?.response?.status ?? 0

/** Asks for one thing by its id. Null says that the service has none: asked again, it would say the same. */
export async function fetchIfExists<Found>(
  ask: () => Promise<Found>,
  /** The statuses by which the service says so. */
  missing = [404],
): Promise<Found | null> {
  try {
    return await ask()
  } catch (failure) {
    if (missing.includes(statusOf(failure))) return null
    throw failure
  }
}

/**
 * Takes something away for good. That the service doesn't know it is as good: somebody else was faster, or only the reply
 * to an earlier attempt was lost.
 */
export async function ensureGone(remove: () => Promise<unknown>): Promise<void> {
  try {
    await remove()
  } catch (failure) {
    if (statusOf(failure) !== 404) throw failure
  }
}

/**
 * No word from the service itself: the request or its reply was lost, or a proxy says in its own words that there is
 * nobody behind it.
 */
export function isUnanswered(error: unknown): boolean {
  const { response } = asRecord(error)
  const isFromProxy =
    [502, 503, 504].includes(statusOf(error)) && !('success' in asRecord(asRecord(response).data))
  return isFromProxy || isNetworkError(error)
}

/** The service may take the very same another time: it was not reached, too slow, too busy, or it broke down. */
export const isRetryableStatus = (status: number): boolean =>
  !status || status >= 500 || [408, 425, 429].includes(status)

/** The service has answered that the token no longer allows this. */
export const isTokenRefusal = (error: unknown): boolean => [401, 403].includes(statusOf(error))

/** What the service answers to a person's own mistake at signing in. */
export const isExpectedAuthStatus = (status: unknown): boolean =>
  [400, 401, 403, 429].includes(Number(status))

/**
 * For a request that must be sent under the token that was in use when the matter began: a refusal is final and
 * renews nothing.
 */
export function capturedTokenRequestConfig(token: unknown) {
  const authToken = text(token)
  if (!authToken || authToken.length > 16384) throw new TypeError('A captured auth token is required')
  return { skipAuthRefresh: true, headers: { Authorization: `Bearer ${authToken}` } }
}

/** For callers that find, after a wait, that the sign-in has changed. It doesn't count as a cancellation. */
export const createAuthSessionStaleError = () =>
  codedError('AUTH_SESSION_STALE', 'Authentication operation belongs to a stale session')

export const isAuthSessionStaleError = (error: unknown) => hasCode(error, 'AUTH_SESSION_STALE')

/** Whether the account that a matter was begun for is still the signed-in one. */
export function isCapturedAuthSessionCurrent({
  authSession,
  sessionIsCurrent,
  isAuthenticated,
  currentAccountId,
}: {
  authSession?: { accountId?: unknown } | null
  sessionIsCurrent?: boolean
  isAuthenticated?: boolean
  currentAccountId?: unknown
}): boolean {
  const accountId = String(authSession?.accountId ?? '').trim()
  if (!accountId) return false
  return (
    sessionIsCurrent === true ||
    (isAuthenticated === true && accountId === String(currentAccountId ?? '').trim())
  )
}

/** The code by which the service tells why it has refused, in capitals; empty without one. */
export const refusalCode = (failure: unknown): string =>
  String(asRecord(asRecord(asRecord(failure).response).data).code || '')
    .trim()
    .toUpperCase()
