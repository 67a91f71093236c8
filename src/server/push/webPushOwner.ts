import { localStore } from '@/lib/safeStorage'
import { asRecord, parseJson } from '@/lib/unknown'
import { normalizeAccountId, normalizeSignInId, type TokenIdentity } from '../auth/tokens'
import type { PushCredentialSnapshot } from './webPushCredential'

const KEY = 'kivrel_web_push_owner_v1'

/** Whose push messages this browser receives; nobody's when `userId` is null. */
interface WebPushOwner {
  /** Whether the record could be read. */
  readonly confirmed: boolean
  readonly userId: string | null
  readonly sessionId: string | null
}

const NOBODY: WebPushOwner = { confirmed: true, userId: null, sessionId: null }
const UNREADABLE: WebPushOwner = { confirmed: false, userId: null, sessionId: null }

export function readWebPushOwner(): WebPushOwner {
  const text = localStore.read(KEY)
  if (text === null) return NOBODY
  const { user_id, session_id } = asRecord(parseJson(text))
  const userId = normalizeAccountId(user_id)
  const sessionId = normalizeSignInId(session_id)
  const valid = userId && (sessionId || session_id === undefined)
  return valid ? { confirmed: true, userId, sessionId } : UNREADABLE
}

export function writeWebPushOwner(userId: string, sessionId: string | null = null): boolean {
  const user_id = normalizeAccountId(userId)
  const session_id = normalizeSignInId(sessionId) ?? undefined
  if (!user_id || (sessionId !== null && !session_id)) return false
  return localStore.write(KEY, JSON.stringify({ user_id, session_id }))
}

export const forgetWebPushOwner = (): boolean => localStore.remove(KEY)

export const isWebPushOwner = (owner: WebPushOwner, identity: TokenIdentity | null): boolean =>
  owner.confirmed &&
  identity !== null &&
  owner.userId === identity.userId &&
  owner.sessionId === identity.sessionId

export function restoreWebPushOwner({ confirmed, userId, sessionId }: WebPushOwner): boolean {
  if (!confirmed) return false
  return userId ? writeWebPushOwner(userId, sessionId) : forgetWebPushOwner()
}

interface Claim {
  identity: TokenIdentity | null
  captureCredential(): { confirmed: boolean; snapshot: PushCredentialSnapshot | null }
  revokeCredential(snapshot: PushCredentialSnapshot): Promise<boolean>
  removeCredential(snapshot: PushCredentialSnapshot): { confirmed: boolean; removed: boolean }
}

/** Before a browser registers for push messages: they become this sign-in's, unless they are another's. */
export async function claimWebPushOwnership({
  identity,
  captureCredential,
  revokeCredential,
  removeCredential,
}: Claim) {
  const previousOwner = readWebPushOwner()
  const refused = { confirmed: false, owned: false, claimed: false, previousOwner }
  if (!identity || !previousOwner.confirmed) return refused
  if (isWebPushOwner(previousOwner, identity)) return { ...refused, confirmed: true, owned: true }
  const free = !previousOwner.userId || (previousOwner.userId === identity.userId && !previousOwner.sessionId)
  if (!free) return refused

  const { confirmed, snapshot } = captureCredential()
  if (!confirmed) return refused
  if (snapshot) {
    if (!(await revokeCredential(snapshot))) return refused
    const removal = removeCredential(snapshot)
    if (!removal.confirmed || !removal.removed) return refused
  }
  const claimed = writeWebPushOwner(identity.userId, identity.sessionId)
  return claimed ? { confirmed: true, owned: true, claimed, previousOwner } : refused
}
