import { ref } from 'vue'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { statusOf } from '@/server/api/requestErrors'
import {
  clearAccountDeletionCleanupMarker,
  setAccountDeletionCleanupMarker,
} from '@/server/auth/accountDeletion'
import { useAuthStore } from '@/server/auth/authStore'
import { withAuthStorageLock } from '@/server/auth/withAuthStorageLock'
import { logger } from '@/server/logger'
import { createFormError } from '../useAccountFormSubmission'

/** Deletes the account of whoever is signed in. Once begun, it goes on without its screen. */
export function useAccountDeletion() {
  const auth = useAuthStore()
  const isDeleted = ref(false)

  async function deleteAccount(password: string, phrase: string) {
    await apiService.getMe()
    // Right after the start it isn't known yet whose sign-in this is.
    if (!auth.user) await auth.checkAuth()
    const session = auth.captureAuthSession()
    const { authToken, accountId } = session
    if (!authToken || !accountId) throw createFormError('deleteAccount.error.sessionExpired')
    const hasSomebodyElseSignedIn = () => auth.isAuthenticated && !auth.isAuthSessionCurrent(session)

    // Whatever happens after this, the next start finishes the clean-up.
    const isMarked = await changeMarker(() => setAccountDeletionCleanupMarker(accountId))
    if (!isMarked) throw createFormError('deleteAccount.error.cleanupPreparation')
    try {
      accepted(await apiService.deleteAccount(password, phrase, { authToken }))
    } catch (failure) {
      const exists = await stillExists(failure)
      // Asked by somebody else, the service has answered for their account.
      if (exists && !hasSomebodyElseSignedIn())
        await changeMarker(() => clearAccountDeletionCleanupMarker(accountId))
      if (exists !== false) throw failure
    }
    isDeleted.value = true

    if (hasSomebodyElseSignedIn()) return
    await auth
      .logout({
        requireLocalCleanup: true,
        requireServerRevocation: false,
        clearWebPushOwnerForDeletedAccount: true,
      })
      .catch((error: Error) => logger.warn('The next start finishes the clean-up:', error.message))
  }

  return { isDeleted, deleteAccount }
}

const changeMarker = (change: () => boolean) => withAuthStorageLock(async () => change()).catch(() => false)

/** Whether the account is still there after a failed deletion; null when nobody can tell. */
async function stillExists(failure: unknown): Promise<boolean | null> {
  if ([400, 403].includes(statusOf(failure))) return true
  try {
    await apiService.getMe()
    return true
  } catch (error) {
    // A sign-in that had ended before the deletion says nothing of the account.
    const isGone = statusOf(failure) !== 401 && [401, 404].includes(statusOf(error))
    return isGone ? false : null
  }
}
