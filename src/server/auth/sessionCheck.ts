import { listen } from '@/lib/listen'
import { isNativeShell } from '@/lib/nativeShell'
import { singleFlight } from '@/lib/singleFlight'
import { asRecord } from '@/lib/unknown'
import { apiService } from '../api/apiService'
import { isCancellationError, isTokenRefusal } from '../api/requestErrors'
import { connectivityBackoffDelay, onServiceAnswer } from '../connectivity'
import { featureHooks } from '../featureHooks'
import { logger } from '../logger'
import { pushRegistrationLifecycle } from '../push/lifecycle'
import { readAccountDeletionCleanup, type AccountDeletionCleanup } from './accountDeletion'
import { createCleanupError, safeAuthErrorMetadata } from './authErrors'
import {
  currentAuthPlace,
  findStoredSignIn,
  getRefreshToken,
  getStoredUser,
  readAuthStorageRecord,
  readStoredAccountIds,
  readTokenSignIn,
  writeAuthStorage,
} from './authStorage'
import { readSavedFields } from './profileReply'
import type { AuthBootstrapState, Session } from './session'
import type { SignOutOptions } from './signOut'
import type { TokenRefresh } from './tokenRefresh'
import { assertTokenOwner, decodeJwtPayload, readTokenExpiry } from './tokens'
import { normalizeUser, type User } from './user'
import { withAuthStorageLock } from './withAuthStorageLock'

export function createSessionCheck(
  session: Session,
  refresh: TokenRefresh,
  deletion: AccountDeletionCleanup,
  logout: (options?: SignOutOptions) => Promise<unknown>,
) {
  const { user, token, authBootstrapState: state, generation } = session

  /** Finds out whether the stored sign-in still holds, and whose it is. */
  const checkAuth = singleFlight(async () => {
    if (!(await finishAccountDeletion())) {
      await lockOut()
      throw createCleanupError()
    }
    const mine = generation.snapshot()
    const isCurrent = () => generation.isCurrent(mine)
    // Somebody who goes on without the service isn't stopped by a new attempt to reach it.
    if (state.value !== 'offline-cached') state.value = 'checking'
    const result = (await findToken()) ? await verify(isCurrent) : 'anonymous'
    if (!isCurrent()) return
    state.value = result
    tryAgainLater()
  })
  generation.subscribe(checkAuth.forget)

  let timer: ReturnType<typeof setTimeout> | undefined
  /** Checks in a row that have not confirmed the sign-in. */
  let unconfirmed = 0

  /** Only the sign-in that the page has started with is renewed without its access token, until that is answered. */
  let isAtStart = true
  async function findToken(): Promise<boolean> {
    const allowMissingAccessToken = isAtStart
    isAtStart = false
    if (token.value) return true
    const stored = readAuthStorageRecord(currentAuthPlace()).token
    if (stored && readTokenSignIn(stored) !== session.endedSignIn.value) {
      session.holdToken(stored)
      return true
    }
    try {
      return Boolean(await refresh.doRefreshToken({ allowMissingAccessToken }))
    } catch (failure) {
      logger.warn('The sign-in could not be renewed at the start', safeAuthErrorMetadata(failure))
      if (isTokenRefusal(failure)) await logout({ keepsUnsent: true })
      else isAtStart = allowMissingAccessToken
      return false
    }
  }

  async function verify(isCurrent: () => boolean): Promise<AuthBootstrapState> {
    try {
      if (!(await confirmUser(isCurrent)) || !isCurrent()) return 'anonymous'
      session.connectSocket()
      refresh.scheduleTokenRefresh()
      return 'verified'
    } catch (failure) {
      if (!isCurrent() || isCancellationError(failure)) return 'anonymous'
      const metadata = safeAuthErrorMetadata(failure)
      logger.warn('The sign-in could not be checked', metadata)
      if (metadata.status === 401) await logout({ keepsUnsent: true })
      const unusable = (failure as Error).message === UNUSABLE_USER
      return isCurrent() && !unusable && goOnOffline() ? 'offline-cached' : 'anonymous'
    }
  }

  /** Counts questions and changes, so that what has been asked later is known to be newer. */
  let lastStep = 0
  let newest = 0

  /** Asks the service who is signed in. A profile that was changed meanwhile is newer than its reply. */
  async function confirmUser(isCurrent: () => boolean): Promise<boolean> {
    const step = ++lastStep
    const confirmed = readUser(await apiService.getMe())
    assertTokenOwner(token.value, confirmed.id)
    return commitUserRecord(() => {
      if (step < newest) return user.value
      newest = step
      return confirmed
    }, isCurrent)
  }

  /** Lays what the service has confirmed over the record as it is by then. */
  function commitChanges(changed: object, isCurrent: () => boolean) {
    return commitUserRecord(() => {
      newest = ++lastStep
      return normalizeUser({ ...(user.value ?? getStoredUser()), ...changed })
    }, isCurrent)
  }

  /** Whether the person can go on with what the device knows of them. */
  function goOnOffline(): boolean {
    if (state.value === 'offline-cached') return true
    const known = getStoredUser()
    if (!offlineCachedSessionEligibility({ token: token.value, user: known }).eligible) return false
    user.value = known
    return true
  }

  function tryAgain() {
    if (!(token.value || getRefreshToken()) || !['offline-cached', 'anonymous'].includes(state.value)) return
    checkAuth().catch(failure =>
      logger.warn('The sign-in could not be checked', safeAuthErrorMetadata(failure)),
    )
  }
  /** A service that answers with an error can be reached, so nobody else may ask it anything for a long time. */
  function tryAgainLater() {
    clearTimeout(timer)
    if (state.value === 'verified') unconfirmed = 0
    else timer = setTimeout(tryAgain, connectivityBackoffDelay(++unconfirmed))
  }
  listen(window, 'online', tryAgain)
  onServiceAnswer(tryAgain)
  listen(document, 'visibilitychange', () => document.visibilityState === 'visible' && tryAgain())

  /**
   * Keeps the person's record beside the tokens of their sign-in; false when that sign-in is over. `read` is asked
   * when its turn has come, because another change may have ended meanwhile.
   */
  const commitUserRecord = (read: () => User | null, isCurrent: () => boolean): Promise<boolean> =>
    withAuthStorageLock(async () => {
      const stored = isCurrent() && token.value && findStoredSignIn(token.value)
      if (!stored) return false
      const record = read()
      if (!record) throw new Error(UNUSABLE_USER)
      if (!writeAuthStorage(stored.place, { user: JSON.stringify(record) })) throw createCleanupError()
      user.value = record
      return true
    })

  /** The confirmed record of the signed-in person, or null. */
  async function refreshUser(): Promise<User | null> {
    if (!token.value) return null
    const mine = generation.snapshot()
    try {
      return (await confirmUser(() => generation.isCurrent(mine))) ? user.value : null
    } catch (failure) {
      logger.warn('The profile could not be read', safeAuthErrorMetadata(failure))
      return null
    }
  }

  async function updateProfile(changes: Partial<User>): Promise<unknown> {
    const mine = generation.snapshot()
    try {
      if (!token.value || !findStoredSignIn(token.value)) throw createCleanupError()
      const reply = await apiService.updateProfile(changes)
      const changed = readSavedFields(reply, changes)
      await commitChanges(changed, () => generation.isCurrent(mine))
      return reply
    } catch (failure) {
      const answer = (failure as { response?: { data?: { message?: string } } }).response?.data
      if (generation.isCurrent(mine)) session.error.value = answer?.message || 'Ошибка обновления профиля'
      throw failure
    }
  }

  /** Keeps what the service has confirmed by another way than a change of the profile, such as a new photo. */
  async function keepProfile(changes: Partial<User>) {
    const mine = generation.snapshot()
    await commitChanges(changes, () => generation.isCurrent(mine))
  }

  /** A deletion whose clean-up was interrupted comes first: nothing of that account may be used again. */
  async function finishAccountDeletion(): Promise<boolean> {
    const { confirmed, userId } = readAccountDeletionCleanup()
    if (!userId) return confirmed
    const accounts = heldAccounts()
    if (!accounts || accounts.length > 1) return false
    if (accounts[0] && accounts[0] !== userId) return deletion.recoverDeletedAccountLocalData()
    try {
      await logout({
        requireServerRevocation: false,
        clearWebPushOwnerForDeletedAccount: true,
        skipServerRevocation: true,
      })
    } catch {
      return false
    }
    return readAccountDeletionCleanup().userId === null
  }

  /** The accounts that the page and its storage hold, null when one of them can't be told. */
  function heldAccounts(): string[] | null {
    const stored = readStoredAccountIds(currentAuthPlace())
    const known = new Set([...session.heldAccounts(), ...(stored ?? [])])
    return stored && (known.size || !(user.value || token.value)) ? [...known] : null
  }

  /** The page doesn't touch the stored sign-in until the clean-up succeeds at a later start. */
  async function lockOut() {
    const expectedAuthToken = token.value
    generation.advance()
    pushRegistrationLifecycle.suspend(expectedAuthToken)
    session.forget()
    await featureHooks
      .backgroundLocation()
      .then(location => location.stop({ expectedAuthToken }))
      .catch(() => {})
    if (!isNativeShell() || !expectedAuthToken) return
    await featureHooks
      .nativePlugins()
      .then(plugins => plugins.clearAuthTokenIfCurrent(expectedAuthToken))
      .catch(() => {})
  }

  return { checkAuth, refreshUser, updateProfile, keepProfile }
}

const UNUSABLE_USER = 'Некорректные данные пользователя'

/** The person in a reply of the service: in its data, as its data, or the reply itself. */
export function readUser(reply: unknown): User {
  const { success, data, id } = asRecord(reply)
  const found = normalizeUser(success && data ? (asRecord(data).user ?? data) : id && reply)
  if (!found) throw new Error(UNUSABLE_USER)
  return found
}

/** Whether a token that the service can't confirm now may keep this person signed in on the device. */
export function offlineCachedSessionEligibility({
  token,
  user,
  now = Date.now(),
}: {
  token: string | null
  user: User | null
  now?: number
}) {
  if (typeof token !== 'string' || token.length > 16384) return refused('token-missing')
  const payload = token.split('.').length === 3 && decodeJwtPayload(token)
  if (!payload) return refused('token-malformed')
  const ownerId = String(payload.id ?? '').trim()
  if (!ownerId || ownerId !== String(user?.id ?? '').trim()) return refused('owner-mismatch')
  if ((readTokenExpiry(token) ?? 0) <= now) return refused('token-expired')
  return { eligible: true, ownerId, reason: 'offline-cached' } as const
}

const refused = <Reason extends string>(reason: Reason) =>
  ({ eligible: false, ownerId: null, reason }) as const
