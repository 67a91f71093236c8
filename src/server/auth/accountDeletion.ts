import { localStore } from '@/lib/safeStorage'
import { removePlacesOf } from '../ownedPlaces'
import { removePendingPushRevocationsOf } from '../push/pushRevocations'
import { forgetWebPushOwner, readWebPushOwner } from '../push/webPushOwner'
import { clearAccountAuthStorage, parseUser } from './authStorage'
import type { Session } from './session'
import { normalizeAccountId } from './tokens'
import { withAuthStorageLock } from './withAuthStorageLock'

/**
 * Set just before an account is deleted and removed when nothing of it is left on the device. If the clean-up
 * is interrupted, the next start finds the marker and goes on.
 */
const MARKER = 'kivrel_account_deletion_cleanup_v1'

export function readAccountDeletionCleanup(): { confirmed: boolean; userId: string | null } {
  const text = localStore.read(MARKER)
  const userId = text ? normalizeAccountId(parseUser(text)?.id) : null
  return { confirmed: text === null || userId !== null, userId }
}

export function setAccountDeletionCleanupMarker(accountId: string): boolean {
  const userId = normalizeAccountId(accountId)
  const marker = readAccountDeletionCleanup()
  if (!userId || !marker.confirmed || (marker.userId && marker.userId !== userId)) return false
  return localStore.write(MARKER, JSON.stringify({ user_id: userId }))
}

export function clearAccountDeletionCleanupMarker(accountId: string): boolean {
  const { confirmed, userId } = readAccountDeletionCleanup()
  if (!confirmed) return false
  return !userId || (userId === normalizeAccountId(accountId) && localStore.remove(MARKER))
}

export function createAccountDeletionCleanup(session: Session) {
  /** Removes what the deleted account has left; true when nothing is left to do. */
  const recoverDeletedAccountLocalData = async (): Promise<boolean> => {
    try {
      return await withAuthStorageLock(async () => {
        const { confirmed, userId } = readAccountDeletionCleanup()
        if (!userId) return confirmed
        const gone = [
          clearAuthSessionForDeletedAccount(userId),
          releasePushOwner(userId),
          removePendingPushRevocationsOf(userId),
          removePlacesOf(userId),
        ]
        return gone.every(Boolean) && clearAccountDeletionCleanupMarker(userId)
      })
    } catch {
      return false
    }
  }

  /** Signs the page out when it still holds the account; refuses when it can't tell whose sign-in it holds. */
  function clearAuthSessionForDeletedAccount(accountId: string): boolean {
    const { user, token, generation } = session
    const accounts = session.heldAccounts()
    if (accounts.length > 1 || (!accounts.length && (user.value || token.value))) return false

    const cleared = [
      clearAccountAuthStorage('persistent', accountId),
      clearAccountAuthStorage('session', accountId),
    ]
    if (!cleared.every(Boolean)) return false
    if (accounts.includes(accountId)) {
      generation.advance()
      session.forget()
    }
    return true
  }

  return { recoverDeletedAccountLocalData }
}

export type AccountDeletionCleanup = ReturnType<typeof createAccountDeletionCleanup>

function releasePushOwner(accountId: string): boolean {
  const owner = readWebPushOwner()
  if (!owner.confirmed || owner.userId !== accountId) return owner.confirmed
  return forgetWebPushOwner()
}
