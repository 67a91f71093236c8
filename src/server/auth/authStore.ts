import { defineStore } from 'pinia'
import { computed } from 'vue'
import { createAccountDeletionCleanup } from './accountDeletion'
import { followSignOuts } from './followSignOuts'
import { createSession } from './session'
import { createSessionCheck } from './sessionCheck'
import { createSignIn } from './signIn'
import { createSignInCommit } from './signInCommit'
import { createSignInFollowUp } from './signInFollowUp'
import { createSignOut, type SignOutOptions } from './signOut'
import { createTokenRefresh } from './tokenRefresh'

/** Who is signed in on this page, and everything that can change it. */
export const useAuthStore = defineStore('auth', () => {
  const session = createSession()
  const refresh = createTokenRefresh(session)
  const deletion = createAccountDeletionCleanup(session)
  const { logout } = createSignOut(session, deletion)
  const signIn = createSignIn(session, createSignInCommit(session, refresh), createSignInFollowUp(session))
  const check = createSessionCheck(session, refresh, deletion, logout)

  const { user, token, isLoading, error, authBootstrapState } = session
  // Through the store's action: `useSignInRedirect` listens to it.
  const tellOtherTabs = followSignOuts(token, () =>
    useAuthStore().logoutRejectedSessionIfCurrent(token.value, { keepsUnsent: false }),
  )
  const isAuthenticated = computed(() => Boolean(token.value))

  return {
    user,
    token,
    isLoading,
    error,
    authBootstrapState,
    isAuthenticated,
    isLoggedIn: isAuthenticated,

    ...signIn,
    /** For whoever wants to leave: in all tabs. */
    logout(options?: SignOutOptions) {
      if (!options?.keepsUnsent) tellOtherTabs()
      return logout(options)
    },
    ...check,
    ...refresh,

    /** Signs out on this device when the refused token is still the one of the present sign-in. */
    logoutRejectedSessionIfCurrent: async (rejected: string | null, { keepsUnsent = true } = {}) =>
      rejected?.trim() && rejected.trim() === token.value
        ? logout({
            requireLocalCleanup: false,
            requireServerRevocation: false,
            skipServerRevocation: true,
            keepsUnsent,
          })
        : { success: true, superseded: true },

    captureAuthSession: session.captureAuthSession,
    isAuthSessionCurrent: session.isAuthSessionCurrent,
    /** Calls the observer whenever the sign-in changes, and returns the way to stop that. */
    onAuthSessionInvalidated: session.generation.subscribe,
  }
})
