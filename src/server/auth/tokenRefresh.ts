import { watch } from 'vue'
import { singleFlight } from '@/lib/singleFlight'
import { withTabLock } from '@/lib/withTabLock'
import { apiService } from '../api/apiService'
import { isTokenRefusal } from '../api/requestErrors'
import { connectivityBackoffDelay } from '../connectivity'
import { featureHooks, type LocationRuntime } from '../featureHooks'
import { clearLocationPrivacyKeys } from '../locationPrivacy'
import { logger } from '../logger'
import { pushRegistrationLifecycle } from '../push/lifecycle'
import { createCleanupError, safeAuthErrorMetadata } from './authErrors'
import {
  clearStoredSignIn,
  findStoredSignIn,
  getCurrentSignIn,
  readAuthStorageRecord,
  readTokenSignIn,
  writeAuthStorage,
  type AuthPlace,
  type StoredSignIn,
} from './authStorage'
import { removeNativeAuthCredentialIfExact, writeNativeAuthCredential } from './nativeCredential'
import type { Session } from './session'
import { assertTokenOwner, readTokenExpiry, readTokenUserId } from './tokens'
import { withAuthStorageLock } from './withAuthStorageLock'

export interface TokenPair {
  accessToken: string
  refreshToken: string
}

const BEFORE_EXPIRY_MS = 5 * 60_000
const SOONEST_MS = 60_000
/** Longer than the request of another tab should take. Then its refresh token is sent again. */
const PATIENCE_MS = 25_000
/** Browsers fire a longer timer at once. */
const LONGEST_TIMER_MS = 2 ** 31 - 1

/** Keeps the access token fresh: one renewal at a time, whoever asks for it, in this tab or another. */
export function createTokenRefresh(session: Session) {
  const { token, generation } = session
  let timer: ReturnType<typeof setTimeout> | undefined
  /** Renewals in a row that have brought no answer. */
  let unanswered = 0

  /** The tokens to go on with, or null when there is nothing to renew or the sign-in has changed. */
  const doRefreshToken = singleFlight(
    async ({ allowMissingAccessToken = false } = {}): Promise<TokenPair | null> => {
      // Whoever isn't signed in waits for no other tab.
      if (!getCurrentSignIn()?.refreshToken) return null
      const mine = generation.snapshot()
      const isCurrent = () => generation.isCurrent(mine) && Boolean(token.value || allowMissingAccessToken)
      // Before the refresh token is spent: running tracking has to follow the new tokens.
      const location = await featureHooks.backgroundLocation().catch(() => {
        throw createCleanupError('location_owner_load')
      })
      // The tabs of one sign-in have timers for the same moment, and a refresh token works only once.
      const inTurn = () => renew(isCurrent)
      const renewed = await withTabLock('kivrel-token-refresh', inTurn, inTurn, PATIENCE_MS)
      // Signed out since they were stored? Then the sign-out removes them.
      return renewed && isCurrent() ? goOnWith(renewed, location) : null
    },
  )
  generation.subscribe(doRefreshToken.forget)

  /**
   * The token to go on with after the service has refused one. A refusal may be slower than the renewal that somebody
   * else has asked for: then the new one is here already.
   */
  async function replaceRefusedToken(refused: string | null): Promise<string | null> {
    if (token.value && token.value !== refused) return token.value
    return (await doRefreshToken())?.accessToken ?? null
  }

  /** The tokens that another tab has stored meanwhile, else new ones. */
  async function renew(isCurrent: () => boolean): Promise<TokenPair | null> {
    let stored = getCurrentSignIn()
    while (stored?.refreshToken && isCurrent()) {
      const { token: old, refreshToken } = stored
      if (old && old !== token.value && (readTokenExpiry(old) ?? 0) > Date.now()) {
        return { accessToken: old, refreshToken }
      }
      const renewed = await request(refreshToken, isCurrent)
      if (renewed && (await store(renewed, stored, isCurrent))) return renewed
      stored = isCurrent() ? await storedInsteadOf(refreshToken) : null
    }
    return null
  }

  async function request(refreshToken: string, isCurrent: () => boolean): Promise<TokenPair | null> {
    try {
      const reply = await apiService.refreshToken(refreshToken)
      const renewed = readTokens(reply, refreshToken)
      if (renewed) assertTokenOwner(token.value ?? refreshToken, readTokenUserId(renewed.accessToken))
      else logger.warn('The renewal of the sign-in brought no access token')
      return renewed
    } catch (error) {
      // Refused because another tab has used the refresh token: its new one lies in the storage.
      if (!isCurrent() || (isTokenRefusal(error) && (await storedInsteadOf(refreshToken)))) return null
      if (!isTokenRefusal(error)) {
        logger.warn('The sign-in could not be renewed', safeAuthErrorMetadata(error))
        renewSoon()
      }
      throw error
    }
  }

  /** What another tab has put in the place of this refresh token, once it has finished writing. */
  const storedInsteadOf = (refreshToken: string) =>
    withAuthStorageLock(async () => {
      const stored = getCurrentSignIn()
      return stored?.refreshToken === refreshToken ? null : stored
    })

  /** Puts the new tokens in the place of exactly those that they renew; false when these are gone. */
  const store = ({ accessToken, refreshToken }: TokenPair, old: StoredSignIn, isCurrent: () => boolean) =>
    withAuthStorageLock(async () => {
      const now = readAuthStorageRecord(old.place)
      if (!isCurrent() || now.token !== old.token || now.refreshToken !== old.refreshToken) return false
      if (!writeAuthStorage(old.place, { token: accessToken, refreshToken })) giveUp(old.place, accessToken)
      return true
    })

  /** The old tokens are spent and the new ones can't be kept: better signed out now than at the next start. */
  function giveUp(place: AuthPlace, accessToken: string): never {
    const cleared = clearStoredSignIn(place, readTokenSignIn(accessToken))
    if (cleared === 'unconfirmed') throw createCleanupError('refreshed_storage_rollback')
    void removeNativeAuthCredentialIfExact(token.value)
    clearLocationPrivacyKeys({ local: place === 'persistent', session: place === 'session' })
    session.forget()
    throw createCleanupError()
  }

  /** Everything that sends the token goes on with the new one. The phone's part may fail: the sign-in holds. */
  async function goOnWith(renewed: TokenPair, location: LocationRuntime): Promise<TokenPair | null> {
    const { accessToken } = renewed
    const expectedAuthToken = token.value ?? accessToken
    session.holdToken(accessToken)
    const copying = writeNativeAuthCredential(accessToken, () => token.value === accessToken)
    const rotation = location.rotateAuthToken({ expectedAuthToken, replacementAuthToken: accessToken })
    pushRegistrationLifecycle.resume(accessToken)
    session.connectSocket()
    scheduleTokenRefresh()

    const [copy, { success }] = await Promise.all([copying, rotation])
    if (token.value !== accessToken) return null
    if (copy === 'unconfirmed') throw createCleanupError('native_auth_write')
    if (!success) throw createCleanupError('location_auth_rotation')
    return renewed
  }

  /** Renews the token five minutes before it ends. */
  function scheduleTokenRefresh() {
    stopTokenRefresh()
    unanswered = 0
    if (!token.value) return
    const expiry = readTokenExpiry(token.value)
    if (expiry === null) return logger.warn('Cannot decode JWT for refresh scheduling')
    waitUntil(Date.now() + Math.max(expiry - Date.now() - BEFORE_EXPIRY_MS, SOONEST_MS))
  }

  /** The old tokens may be spent already, and the service repeats a lost reply only for a minute. */
  function renewSoon() {
    stopTokenRefresh()
    if (token.value) waitUntil(Date.now() + connectivityBackoffDelay(++unanswered))
  }

  function waitUntil(moment: number) {
    const left = moment - Date.now()
    timer = setTimeout(
      () => {
        if (left > LONGEST_TIMER_MS) return waitUntil(moment)
        doRefreshToken().catch(error => logger.warn('Proactive token refresh failed:', error?.message))
      },
      Math.min(left, LONGEST_TIMER_MS),
    )
  }

  const stopTokenRefresh = () => clearTimeout(timer)
  // Whatever ends the sign-in takes the token away.
  watch(token, held => held || stopTokenRefresh(), { flush: 'sync' })

  /** Whether the sign-in of a refused token can't be renewed, because no refresh token is stored for it. */
  function isRejectedSessionUnrefreshable(rejected: string | null): boolean {
    if (!rejected || rejected.trim() !== token.value) return false
    const stored = findStoredSignIn(token.value)
    return stored !== undefined && !stored?.refreshToken
  }

  return {
    doRefreshToken,
    replaceRefusedToken,
    scheduleTokenRefresh,
    stopTokenRefresh,
    isRejectedSessionUnrefreshable,
  }
}

export type TokenRefresh = ReturnType<typeof createTokenRefresh>

/** The reply holds the tokens in its `data` or itself; without a new refresh token the old one goes on. */
function readTokens(reply: unknown, refreshToken: string): TokenPair | null {
  const { data, ...direct } = (reply ?? {}) as Partial<TokenPair> & { data?: Partial<TokenPair> }
  const accessToken = data?.accessToken ?? direct.accessToken
  return accessToken
    ? { accessToken, refreshToken: data?.refreshToken ?? direct.refreshToken ?? refreshToken }
    : null
}
