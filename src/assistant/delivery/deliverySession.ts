import { codedError } from '@/lib/codedError'
import { bytesToHex } from '@/lib/randomKey'
import { getAuthToken } from '@/server/auth/authStorage'
import { readTokenIdentity } from '@/server/auth/tokens'

/** The sign-in that answers belong to. Another one of the same person doesn't see them. */
export interface DeliverySession {
  ownerUserId: string
  authSessionDigest: string
  /** Asked after every wait. A renewed token is still the same sign-in. */
  isCurrent(): boolean
}

/** Browsers have it on https and localhost only. */
export async function sha256Hex(text: string): Promise<string> {
  if (!window.crypto.subtle) throw codedError('ASSISTANT_DELIVERY_DIGEST_UNAVAILABLE')
  return bytesToHex(new Uint8Array(await crypto.subtle.digest('SHA-256', new TextEncoder().encode(text))))
}

export async function computeAssistantSessionDigest(ownerUserId: string): Promise<DeliverySession> {
  const owner = ownerUserId.toLowerCase()
  const signIn = () => {
    const identity = readTokenIdentity(getAuthToken())
    return identity?.userId.toLowerCase() === owner ? identity.sessionId : null
  }
  const sessionId = signIn()
  if (!sessionId) throw codedError('ASSISTANT_DELIVERY_AUTH_SESSION_INVALID')
  const authSessionDigest = await sha256Hex(`assistant-delivery-session.v1\0${owner}\0${sessionId}`)
  const session = { ownerUserId: owner, authSessionDigest, isCurrent: () => signIn() === sessionId }
  requireCurrentSession(session)
  return session
}

export function requireCurrentSession({ isCurrent }: Pick<DeliverySession, 'isCurrent'>) {
  if (!isCurrent()) throw codedError('ASSISTANT_DELIVERY_SESSION_CHANGED')
}
