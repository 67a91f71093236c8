import { codedError } from '@/lib/codedError'
import { isNativeShell } from '@/lib/nativeShell'
import { localStore, sessionStore } from '@/lib/safeStorage'
import { singleFlight } from '@/lib/singleFlight'
import { asRecord, isCount, parseJson } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { apiService } from '../api/apiService'
import { clearAll } from '../device/deviceDatabase'
import t from '../failureTexts'
import { clearLocationPrivacyKeys } from '../locationPrivacy'
import { logger } from '../logger'
import { isLocalCleanupConfirmed, isLocationStopped, neighbours } from '../neighbours'
import { runSerialized } from '../push/installation'
import { pushRegistrationLifecycle } from '../push/lifecycle'
import { nativePushTokenBridge, type NativePushFence } from '../push/nativePushTokenBridge'
import { OWED_LIMIT_MS } from '../push/pushRevocations'
import { LAST_PUSH_REGISTRATION, unsubscribeWebPush } from '../push/unsubscribeWebPush'
import { captureWebPushCredentialSnapshot, removeWebPushCredentialSnapshot } from '../push/webPushCredential'
import { forgetWebPushOwner, readWebPushOwner } from '../push/webPushOwner'
import { clearStorePersistence, STORE_PERSISTENCE_PREFIX } from '../storePersistence'
import { readAccountDeletionCleanup, type AccountDeletion } from './accountDeletion'
import { cleanupFailed, safeAuthErrorMetadata } from './authErrors'
import {
  claimedSignIn,
  clearStoredSignIn,
  findStoredSignIn,
  preferredAuthPlace,
  readAuthStorageRecord,
  signInOf,
} from './authStorage'
import { changeAuthStorage } from './changeAuthStorage'
import { removeNativeAuthCredential, removeNativeAuthCredentialIfExact } from './nativeCredential'
import type { Session } from './session'
import { readTokenIdentity, readTokenUserId } from './tokens'

export interface SignOutOptions {
  requireLocalCleanup?: boolean
  requireServerRevocation?: boolean
  /** The account itself is gone: nothing of it may stay, not even what another sign-in of it would need. */
  clearWebPushOwnerForDeletedAccount?: boolean
  skipServerRevocation?: boolean
}

const revocationUnconfirmed = () =>
  codedError('SERVER_SESSION_REVOCATION_UNCONFIRMED', 'Server session revocation could not be confirmed', {
    userMessage: t('revocationUnconfirmed'),
  })

type PushSnapshot = ReturnType<typeof captureWebPushCredentialSnapshot>['snapshot']

/** Long enough for what the stage has to tell the service on a bad line. */
const STAGE_MS = 30_000

/** What one account leaves behind on a device beside its sign-in and the device database. */
const TRACES = [
  'kivrel:navigation-session-snapshot:v1',
  'tarvex_navigation_route_cache_v3',
  'tarvex_cached_route',
  'fcm_registered',
  LAST_PUSH_REGISTRATION,
]

/** Whoever closes the page before everything is removed leaves this to the next one. */
const UNFINISHED = 'kivrel_unfinished_sign_out_v1'

/** Whose data are to go from the device; without a sign-in id those of all sign-ins of the account. */
interface Left {
  accountId: string | null
  sessionId: string | null
}

export function createSignOut(session: Session, deletion: AccountDeletion) {
  const { token, user, generation } = session

  /** Asked again while it runs, it has one outcome; only the deletion of the account has more to do. */
  const underWay = singleFlight(signOut)
  generation.subscribe(underWay.forget)
  const logout = (options: SignOutOptions = {}) =>
    options.clearWebPushOwnerForDeletedAccount ? signOut(options) : underWay(options)

  /**
   * Ends the sign-in of this page at once, then cleans up stage by stage and says which stages it can vouch for.
   * A person may sign in again meanwhile: what is theirs by then is left alone.
   */
  async function signOut({
    requireLocalCleanup = true,
    requireServerRevocation = true,
    clearWebPushOwnerForDeletedAccount: deleted = false,
    skipServerRevocation = false,
  }: SignOutOptions) {
    const leaving = whoIsLeaving(deleted)
    const marked = deleted ? readAccountDeletionCleanup() : null
    const webPush = isNativeShell() ? { confirmed: true, snapshot: null } : captureWebPushCredentialSnapshot()

    generation.advance()
    session.endedSignIn.value = leaving.signIn
    const stillOut = () => !token.value
    const nativeCopy =
      deleted && !leaving.token
        ? removeNativeAuthCredential()
        : removeNativeAuthCredentialIfExact(leaving.token, { invalidatePendingWrites: true })
    pushRegistrationLifecycle.suspend(leaving.token)
    const fencing = fenceNativePush(leaving.token)
    const pushRevocation = revokeNativePush(leaving.token, fencing)
    session.forget()
    // At once: the next person may sign in long before the rest is done.
    const activitiesEnded = endAccountActivities(stillOut)
    const left: Left = {
      accountId: marked?.userId ?? leaving.accountId,
      sessionId: deleted ? null : leaving.sessionId,
    }
    localStore.write(UNFINISHED, JSON.stringify(left))
    const tabCleared = clearStoredSignIn('session', leaving.signIn)
    // Another tab may hold up the rest. Whoever closes the page meanwhile must not find themselves signed in again.
    clearStoredSignIn('persistent', leaving.signIn)
    sessionStore.remove(`${STORE_PERSISTENCE_PREFIX}navigator`)
    clearLocationPrivacyKeys({ local: false })
    const revocation = skipServerRevocation
      ? true
      : revokeOnServer(leaving, fencing, pushRevocation, webPush.snapshot)

    const fence = await fencing
    const device = await clearDevice(leaving.signIn, left, stillOut)
    const result = {
      localIndexedDbCleanupConfirmed: device.dataCleared,
      localAuthStorageCleanupConfirmed: device.signInCleared && tabCleared !== 'unconfirmed',
      localNativeAuthCleanupConfirmed:
        !isNativeShell() ||
        ((await nativeCopy) && isFenced(fence) && fence.authCredentialDeleted && stillOut()),
      localBackgroundLocationPrivacyCleanupConfirmed: await stopLocation(leaving.token, stillOut),
      localNativeLocationCleanupConfirmed: await clearNativeLocation(leaving.token, deleted, stillOut),
      localWebPushOwnershipCaptureConfirmed: webPush.confirmed,
      localDeletedAccountPrivacyCleanupConfirmed: true,
    }
    await activitiesEnded
    if (marked) {
      const otherAccount = marked.userId && leaving.accountId && leaving.accountId !== marked.userId
      const soFar = Object.values(result).every(Boolean)
      await pushRevocation
      result.localDeletedAccountPrivacyCleanupConfirmed =
        !otherAccount && soFar && (await deletion.recoverDeletedAccountLocalData())
    }

    const serverSessionRevocationConfirmed = await revocation
    if (requireLocalCleanup && !Object.values(result).every(Boolean)) {
      logger.warn('Not everything could be removed at sign-out', result)
      throw cleanupFailed()
    }
    if (requireServerRevocation && !serverSessionRevocationConfirmed) throw revocationUnconfirmed()
    return { ...result, serverSessionRevocationConfirmed }
  }

  /**
   * The page's own token, and the tokens of the same sign-in that another tab may have stored since. Without a
   * token the page may hold a refresh token alone, or what a deleted account has left. Any other stored sign-in is
   * that of another tab.
   */
  function whoIsLeaving(deleted: boolean) {
    const left = deleted ? readAuthStorageRecord(preferredAuthPlace()) : claimedSignIn()
    const own = token.value ?? left?.token ?? null
    const known = own ?? left?.refreshToken ?? null
    const stored = known ? findStoredSignIn(known) : null
    return {
      token: own,
      newestToken: stored?.token ?? own,
      refreshToken: stored?.refreshToken ?? null,
      signIn: signInOf(known),
      accountId: user.value ? String(user.value.id) : readTokenUserId(known),
      sessionId: readTokenIdentity(known)?.sessionId ?? null,
    }
  }

  /** Chats, routes and whatever else of the account lies on the device, unless somebody else has moved in. */
  async function clearDevice(signIn: string | null, { accountId, sessionId }: Left, stillOut: () => boolean) {
    let signInCleared = false
    try {
      const dataCleared = await changeAuthStorage(async () => {
        const cleared = clearStoredSignIn('persistent', signIn)
        signInCleared = cleared !== 'unconfirmed'
        const owner = isNativeShell() ? 'leaving' : deviceOwner(accountId, sessionId)
        if (!signInCleared || owner === 'unknown') return false
        if (cleared === 'other' || owner === 'other' || !stillOut()) return true

        clearLocationPrivacyKeys({ session: false })
        const tracesCleared = TRACES.map(localStore.remove).every(Boolean)
        clearStorePersistence()
        if (!isNativeShell()) forgetWebPushOwner()
        // The service may be out of reach, and would go on sending to this browser.
        await Promise.all([clearAll(), isNativeShell() || unsubscribeWebPush()])
        return tracesCleared
      })
      if (dataCleared) localStore.remove(UNFINISHED)
      return { signInCleared, dataCleared }
    } catch (error) {
      logger.warn('The data of the account could not be removed', safeAuthErrorMetadata(error))
      return { signInCleared, dataCleared: false }
    }
  }

  async function endAccountActivities(stillOut: () => boolean) {
    for (const end of neighbours.accountEndings) {
      if (!stillOut()) return
      await end().catch(error => logger.warn('An activity of the account could not be ended', error))
    }
  }

  const left = parseJson(localStore.read(UNFINISHED)) as Left | null
  if (left) void clearDevice(null, left, () => !token.value)

  return { logout }
}

/** Whose push messages this browser receives. */
function deviceOwner(accountId: string | null, sessionId: string | null): 'leaving' | 'other' | 'unknown' {
  const owner = readWebPushOwner()
  if (!owner.confirmed) return 'unknown'
  if (!owner.userId) return 'leaving'
  if (!accountId) return 'unknown'
  const same = owner.userId === accountId && (!sessionId || !owner.sessionId || owner.sessionId === sessionId)
  return same ? 'leaving' : 'other'
}

const isFenced = (fence: NativePushFence | null): fence is NativePushFence => fence?.deactivated === true

/** Ends push messages to the phone for the account; null when the phone doesn't say so in time. */
async function fenceNativePush(token: string | null): Promise<NativePushFence | null> {
  if (!nativePushTokenBridge.isAvailable()) return null
  const options = token ? { expectedAuthToken: token } : {}
  return withDeadline(1500, () => nativePushTokenBridge.deactivateInstallation(options)).catch(() => null)
}

const generationOf = (fence: NativePushFence | null) => (isCount(fence?.generation) ? fence.generation : null)

async function revokeNativePush(
  token: string | null,
  fencing: Promise<NativePushFence | null>,
): Promise<boolean> {
  if (!isNativeShell()) return true
  return runSerialized(async () => {
    const fence = await fencing
    const push = await neighbours.pushClient()
    return push.revokeCurrentPushRegistration({
      authToken: token,
      alreadySuspended: true,
      localFenceStarted: isFenced(fence),
      networkAlreadyQueued: true,
      pushCredential: fence?.credential ?? null,
      credentialInstallationId: fence?.installationId ?? null,
      lifecycleGeneration: generationOf(fence),
    })
  }).catch(() => false)
}

async function revokeOnServer(
  { newestToken, refreshToken }: { newestToken: string | null; refreshToken: string | null },
  fencing: Promise<NativePushFence | null>,
  pushRevocation: Promise<boolean>,
  webPush: PushSnapshot,
): Promise<boolean> {
  const fence = await fencing
  if (!newestToken && !refreshToken) return true
  // It needs a session that isn't over yet.
  await withDeadline(OWED_LIMIT_MS, () => pushRevocation).catch(() => {})
  const lifecycle_generation = generationOf(fence) ?? undefined
  const pushRegistration =
    isFenced(fence) && fence.installationId && fence.credential
      ? { installation_id: fence.installationId, push_credential: fence.credential, lifecycle_generation }
      : (webPush ?? undefined)
  for (let tried = 0; tried < 2; tried++) {
    try {
      const options = { authToken: newestToken ?? undefined, pushRegistration }
      const reply = asRecord(await apiService.logoutSession(refreshToken, options))
      if (reply.success === true || asRecord(reply.data).success === true) {
        if (webPush) removeWebPushCredentialSnapshot(webPush)
        return true
      }
    } catch (error) {
      logger.warn('The service did not confirm the sign-out', safeAuthErrorMetadata(error))
    }
  }
  return false
}

/** A stage that fails, or that the phone never answers, keeps no other from running. */
const attempt = (failed: string, stage: () => Promise<boolean>): Promise<boolean> =>
  withDeadline(STAGE_MS, stage).catch(error => {
    logger.warn(failed, safeAuthErrorMetadata(error))
    return false
  })

async function stopLocation(token: string | null, stillOut: () => boolean): Promise<boolean> {
  const stopped = await attempt('Sending positions could not be ended', async () => {
    const location = await neighbours.backgroundLocation()
    return !stillOut() || isLocationStopped(await location.awaitPrivacyCleanup({ expectedAuthToken: token }))
  })
  await attempt('The older background location could not be stopped', async () => {
    const older = await neighbours.backgroundLocationPlugin()
    if (stillOut()) await older.stop()
    return true
  })
  return stopped
}

async function clearNativeLocation(
  token: string | null,
  deleted: boolean,
  stillOut: () => boolean,
): Promise<boolean> {
  if (!isNativeShell()) return true
  return attempt('The phone may still hold the token', async () => {
    const plugins = await neighbours.nativePlugins()
    if (!stillOut()) return false
    const everything = deleted && !token
    return isLocalCleanupConfirmed(
      await (everything ? plugins.updateAuthToken('') : plugins.clearAuthTokenIfCurrent(token)),
    )
  })
}
