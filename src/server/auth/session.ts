import { createListeners } from '@/lib/createListeners'
import { ref } from 'vue'
import { endEveryRun } from '@/lib/useLatest'
import { apiService } from '../api/apiService'
import { wsService } from '../live/wsService'
import { logger } from '../logger'
import { getAuthToken } from './authStorage'
import { safeAuthErrorMetadata } from './authErrors'
import { normalizeAccountId, readTokenUserId } from './tokens'
import type { User } from './user'

/**
 * How far the check of the stored sign-in has got. "offline-cached": the service could not be asked, and the
 * person goes on with what the device knows.
 */
export type AuthBootstrapState = 'idle' | 'checking' | 'verified' | 'anonymous' | 'offline-cached'

/** Taken before a wait, compared after it: does the result still belong to the same sign-in? */
export interface AuthSessionSnapshot {
  readonly generation: number
  readonly authToken: string | null
  readonly accountId: string | null
}

/** Counts the changes of sign-in. Whatever was begun under an earlier number is nobody's any more. */
export function createSessionGeneration() {
  let generation = 0
  const observers = createListeners<number>(error => logger.warn('An observer of the sign-in failed', error))
  return {
    snapshot: () => generation,
    isCurrent: (value: number) => value === generation,
    advance() {
      observers.tell(++generation)
      return generation
    },
    subscribe: observers.add,
  }
}

/** Who is signed in on this page, as the parts of the auth store share it. */
export function createSession() {
  /** Null until the service has answered: screens ask `useOwnerId` or `useKnownUser`. */
  const user = ref<User | null>(null)
  const token = ref<string | null>(getAuthToken())
  const isLoading = ref(false)
  const error = ref<string | null>(null)
  const authBootstrapState = ref<AuthBootstrapState>('idle')
  /** Signed out of on this page. Its tokens may still be stored for a moment: they bring nobody back. */
  const endedSignIn = ref<string | null>(null)
  const generation = createSessionGeneration()
  generation.subscribe(endEveryRun)

  /** The token knows it before the service has answered, which must not look like a change of sign-in. */
  const accountId = () => (user.value ? String(user.value.id) : readTokenUserId(token.value))

  /** The accounts that the page holds: one at most, unless something went wrong. */
  function heldAccounts(): string[] {
    const held = [normalizeAccountId(user.value?.id), readTokenUserId(token.value)]
    return [...new Set(held.filter(account => account !== null))]
  }

  const captureAuthSession = (): AuthSessionSnapshot => ({
    generation: generation.snapshot(),
    authToken: token.value,
    accountId: accountId(),
  })

  /** A renewed token is still the same sign-in. Whoever hands the token on has to compare it as well. */
  const isAuthSessionCurrent = (snapshot: AuthSessionSnapshot | null | undefined): boolean =>
    Boolean(snapshot) &&
    generation.isCurrent(snapshot!.generation) &&
    snapshot!.accountId === accountId() &&
    Boolean(snapshot!.authToken) === Boolean(token.value)

  function holdToken(accessToken: string | null, options?: { replaceSession: boolean }) {
    token.value = accessToken
    apiService.setToken(accessToken, options)
  }

  function connectSocket() {
    try {
      wsService.connect(token.value)
    } catch (failure) {
      logger.warn('The live connection could not be started', safeAuthErrorMetadata(failure))
    }
  }

  /** From here on this page is signed out; what is stored is another matter. */
  function forget() {
    holdToken(null, { replaceSession: true })
    user.value = null
    error.value = null
    isLoading.value = false
    authBootstrapState.value = 'anonymous'
    wsService.disconnect()
  }

  return {
    user,
    token,
    isLoading,
    error,
    authBootstrapState,
    endedSignIn,
    generation,
    heldAccounts,
    captureAuthSession,
    isAuthSessionCurrent,
    holdToken,
    connectSocket,
    forget,
  }
}

export type Session = ReturnType<typeof createSession>
