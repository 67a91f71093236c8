import type { InternalAxiosRequestConfig } from 'axios'
import { replyOfEarlierSignIn } from './requestErrors'

/** Keeps the replies of one sign-in away from the next. A renewed token is still the same sign-in. */
export function createSessionScope() {
  let revision = 0
  let token: string | null = null

  const isCurrent = (request: InternalAxiosRequestConfig) => request.sessionRevision === revision

  return {
    isCurrent,
    get token() {
      return token
    },
    rotateToken(newToken: string | null) {
      token = newToken?.trim() || null
    },
    /** From now on requests belong to another sign-in, or to none. */
    endSession() {
      revision++
    },
    /** Marks a request as one of the present sign-in; one of an earlier sign-in is not sent any more. */
    stamp(request: InternalAxiosRequestConfig) {
      if (request.sessionRevision !== undefined) {
        if (!isCurrent(request)) throw replyOfEarlierSignIn()
        return
      }
      const authorization = request.headers.get('Authorization')
      const own = authorization === `Bearer ${token}`
      request.sessionRevision = revision
      request.sessionScope = !authorization ? 'public' : own ? 'session' : 'explicit'
      if (request.sessionScope === 'explicit') request.dedup = false
    },
  }
}

export type SessionScope = ReturnType<typeof createSessionScope>

/** The token that a request was sent with. */
export const readBearerToken = ({ headers }: InternalAxiosRequestConfig): string | null =>
  /^Bearer\s+(.+)$/i.exec(String(headers.get('Authorization') ?? '').trim())?.[1] ?? null
