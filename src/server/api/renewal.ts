import type { InternalAxiosRequestConfig } from 'axios'
import { codedError, hasCode } from '@/lib/codedError'
import { logger } from '../logger'
import { isTokenRefusal, replyOfEarlierSignIn } from './requestErrors'
import { readBearerToken, type SessionScope } from './sessionScope'

type Request = InternalAxiosRequestConfig

interface Waiter {
  request: Request
  resolve(outcome: unknown): void
  reject(failure: unknown): void
}

/** The auth store uses this client itself, so it is loaded when the first request is refused. */
async function loadAuthStore() {
  const { useAuthStore } = await import('../auth/authStore')
  return useAuthStore()
}

/**
 * A refused token is renewed once for all requests that it was refused for; then each is sent again and has its
 * own outcome. When the renewal is refused as well, the sign-in is over.
 */
export function createRenewal(scope: SessionScope, send: (request: Request) => Promise<unknown>) {
  let waiting: Waiter[] = []
  /** The sign-in whose token is being renewed. */
  let renewing: number | null = null

  function takeFailedQueueForRevision(revision: number): Waiter[] {
    const taken = waiting.filter(({ request }) => request.sessionRevision === revision)
    waiting = waiting.filter(waiter => !taken.includes(waiter))
    return taken
  }

  async function renewAndRepeat(request: Request): Promise<unknown> {
    const revision = request.sessionRevision!
    if (renewing !== null) {
      return new Promise((resolve, reject) => waiting.push({ request, resolve, reject }))
    }

    renewing = revision
    const [renewal] = await Promise.allSettled([renew(request)])
    if (renewing === revision) renewing = null
    const waiters = takeFailedQueueForRevision(revision)
    if (renewal.status === 'rejected') {
      for (const { reject } of waiters) reject(renewal.reason)
      await signOutIfOver(request, renewal.reason)
      throw renewal.reason
    }
    for (const { request, resolve, reject } of waiters) repeat(request, renewal.value).then(resolve, reject)
    return repeat(request, renewal.value)
  }

  function repeat(request: Request, token: string) {
    request._retry = true
    request.headers.set('Authorization', `Bearer ${token}`)
    return send(request)
  }

  async function renew(request: Request): Promise<string> {
    const refused = readBearerToken(request)
    const auth = await loadAuthStore()
    const token = await auth.replaceRefusedToken(refused)
    if (!scope.isCurrent(request)) throw replyOfEarlierSignIn()
    if (token) return token
    if (auth.isRejectedSessionUnrefreshable(refused)) {
      throw codedError('AUTH_SESSION_UNREFRESHABLE', 'Session expired and has no refresh token')
    }
    throw new Error('Token refresh returned no accessToken')
  }

  async function signOutIfOver(request: Request, failure: unknown) {
    if (isTokenRefusal(failure) || hasCode(failure, 'AUTH_SESSION_UNREFRESHABLE')) {
      await (await loadAuthStore()).logoutRejectedSessionIfCurrent(readBearerToken(request))
    } else {
      logger.warn(
        '🔒 Token refresh error (not server rejection), keeping tokens:',
        (failure as Error).message,
      )
    }
  }

  /** Another sign-in has begun: whoever still waits belongs to the one before. */
  function forget() {
    renewing = null
    const forgotten = waiting
    waiting = []
    for (const { reject } of forgotten) reject(replyOfEarlierSignIn())
  }

  return { renewAndRepeat, takeFailedQueueForRevision, forget }
}
