import { randomBytes, randomUUID } from 'node:crypto'
import type { IncomingHttpHeaders } from 'node:http'
import { createSigner, createVerifier, TokenError } from 'fast-jwt'
import type { AdminAccount } from './admin/access/administrator'
import { signedOut } from './refusal'
import type { Session, State, User } from './state'

type Kind = 'access' | 'refresh' | 'admin'

interface Claims {
  kind: Kind
  jti: string
  exp: number
  /** The sign-in, in access and refresh tokens. */
  sid?: string
  /** The account, in admin tokens. */
  adminId?: string
}

const minutes = 60
/** How long a spent refresh token is answered once more: a lost reply must not sign anybody out. */
const repeatableMs = 60_000
const lifetime = { access: 30 * minutes, refresh: 30 * 24 * 60 * minutes, admin: 8 * 60 * minutes }

/** Signs and checks tokens. The key is new at every start, so a restart signs everybody out. */
export function createTokens(state: State) {
  const key = randomBytes(32).toString('hex')
  const sign = createSigner({ key, noTimestamp: true })
  const verify = createVerifier({ key })
  const verifyExpired = createVerifier({ key, ignoreExpiration: true })
  /** Access tokens by `jti`, with their user; a test may call them all expired. */
  const issued = new Map<string, string>()
  const calledExpired = new Set<string>()
  /** What each spent refresh token was exchanged for, by its `jti`. */
  const renewals = new Map<string, { pair: ReturnType<typeof pair>; until: number }>()
  /** Admin tokens that still work, by `jti`, with their account. */
  const adminSignIns = new Map<string, string>()

  const expiry = (kind: Kind, seconds = lifetime[kind]) => Math.floor(Date.now() / 1000) + seconds

  function pair(session: Session, accessSeconds?: number) {
    const { user_id, sid } = session
    const access = { sub: user_id, id: user_id, sid, jti: randomUUID(), kind: 'access' }
    const refresh = { ...access, jti: randomUUID(), kind: 'refresh' }
    issued.set(access.jti, user_id)
    session.refresh_jti = refresh.jti
    return {
      accessToken: sign({ ...access, exp: expiry('access', accessSeconds) }),
      refreshToken: sign({ ...refresh, exp: expiry('refresh') }),
    }
  }

  /** The claims of a token of this kind, also of an expired one when `ignoreExpiration` is set. */
  function read(token: string | undefined, kind: Kind, ignoreExpiration = false): Claims {
    if (!token) throw signedOut('AUTH_REQUIRED')
    let claims: Claims
    try {
      claims = ignoreExpiration ? verifyExpired(token) : verify(token)
    } catch (error) {
      const expired = error instanceof TokenError && error.code === TokenError.codes.expired
      throw signedOut(expired ? 'TOKEN_EXPIRED' : 'AUTH_REQUIRED')
    }
    if (claims.kind !== kind) throw signedOut('AUTH_REQUIRED')
    if (calledExpired.has(claims.jti) && !ignoreExpiration) throw signedOut('TOKEN_EXPIRED')
    return claims
  }

  function sessionOf(claims: Claims): Session {
    const session = state.sessions.get(claims.sid ?? '')
    if (!session || session.ended) throw signedOut('SESSION_REVOKED')
    return session
  }

  return {
    /** Starts a sign-in and gives its first pair. */
    signIn(userId: string, accessSeconds?: number) {
      const session: Session = { sid: randomUUID(), user_id: userId, refresh_jti: '', ended: false }
      state.sessions.set(session.sid, session)
      return pair(session, accessSeconds)
    },

    /** Spends a refresh token for the next pair of its sign-in; one long spent, expired or ended gives nothing. */
    refresh(token: string) {
      try {
        const claims = read(token, 'refresh')
        const session = sessionOf(claims)
        if (session.refresh_jti === claims.jti) {
          renewals.set(claims.jti, { pair: pair(session), until: Date.now() + repeatableMs })
        }
        const renewal = renewals.get(claims.jti)
        return renewal && Date.now() < renewal.until ? renewal.pair : undefined
      } catch {
        return undefined
      }
    },

    /** Who calls, by access token. */
    caller(token: string | undefined): { user: User; session: Session } {
      const session = sessionOf(read(token, 'access'))
      const user = state.users.get(session.user_id)
      if (!user) throw signedOut('SESSION_REVOKED')
      return { user, session }
    },

    /** The sign-in that a token names, expired or not; undefined when there is none to end. */
    sessionToEnd(token: string | undefined, kind: 'access' | 'refresh'): Session | undefined {
      try {
        return sessionOf(read(token, kind, true))
      } catch {
        return undefined
      }
    },

    signInAdmin(admin: AdminAccount, seconds?: number) {
      const jti = randomUUID()
      adminSignIns.set(jti, admin.id)
      return sign({ adminId: admin.id, jti, kind: 'admin', exp: expiry('admin', seconds) })
    },

    /** Which administrator calls. */
    admin(token: string | undefined): AdminAccount {
      const claims = read(token, 'admin')
      const admin = state.admins.get(claims.adminId ?? '')
      if (!admin || admin.is_deleted || !adminSignIns.has(claims.jti)) throw signedOut('SESSION_REVOKED')
      return admin
    },

    endAdmin(token: string | undefined) {
      adminSignIns.delete(read(token, 'admin').jti)
    },

    /** Signs an administrator out everywhere. */
    endAdmins(adminId: string) {
      for (const [jti, owner] of adminSignIns) if (owner === adminId) adminSignIns.delete(jti)
    },

    /** From now on every access token issued so far, or this user's, counts as expired. */
    expireAccess(userId?: string) {
      for (const [jti, owner] of issued) if (!userId || owner === userId) calledExpired.add(jti)
    },

    /** Refuses every token issued so far; the sessions themselves are part of the state. */
    forget() {
      issued.clear()
      calledExpired.clear()
      renewals.clear()
      adminSignIns.clear()
    },
  }
}

/** The token that a request or a handshake brings. */
export const bearerOf = (headers: IncomingHttpHeaders) => headers.authorization?.replace(/^Bearer /, '')

export type Tokens = ReturnType<typeof createTokens>
