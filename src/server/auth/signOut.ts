import { codedError } from '@/lib/codedError'
import { isNativeShell } from '@/lib/nativeShell'
import { localStore, sessionStore } from '@/lib/safeStorage'
import { singleFlight } from '@/lib/singleFlight'
import { parseJson } from '@/lib/unknown'
import { clearAll } from '../device/deviceDatabase'
import t from '../failureTexts'
import { featureHooks } from '../featureHooks'
import { clearLocationPrivacyKeys, DRIVE_KEYS } from '../locationPrivacy'
import { logger } from '../logger'
import { pushRegistrationLifecycle } from '../push/lifecycle'
import { LAST_PUSH_REGISTRATION_TIME, PUSH_REGISTERED, unsubscribeWebPush } from '../push/unsubscribeWebPush'
import { captureWebPushCredentialSnapshot } from '../push/webPushCredential'
import { forgetWebPushOwner, readWebPushOwner } from '../push/webPushOwner'
import { clearStorePersistence, STORE_PERSISTENCE_PREFIX } from '../storePersistence'
import { readAccountDeletionCleanup, type AccountDeletionCleanup } from './accountDeletion'
import { createCleanupError, safeAuthErrorMetadata } from './authErrors'
import {
  clearStoredSignIn,
  currentAuthPlace,
  findStoredSignIn,
  getCurrentSignIn,
  readAuthStorageRecord,
  readTokenSignIn,
} from './authStorage'
import { removeNativeAuthCredential, removeNativeAuthCredentialIfExact } from './nativeCredential'
import type { Session } from './session'
import {
  clearNativeAuthToken,
  deactivateNativePush,
  isPushDeactivated,
  revokeNativePush,
  revokeOnServer,
  stopLocation,
} from './signOutStages'
import { readTokenIdentity, readTokenUserId } from './tokens'
import { withAuthStorageLock } from './withAuthStorageLock'

export interface SignOutOptions {
  requireLocalCleanup?: boolean
  requireServerRevocation?: boolean
  /** The account itself is gone: nothing of it may stay, not even what another sign-in of it would need. */
  clearWebPushOwnerForDeletedAccount?: boolean
  skipServerRevocation?: boolean
  /** Nobody has asked for it: what the account has still to send waits on the device until they sign in again. */
  keepsUnsent?: boolean
}

const revocationUnconfirmed = () =>
  codedError('SERVER_SESSION_REVOCATION_UNCONFIRMED', 'Server session revocation could not be confirmed', {
    userMessage: t('revocationUnconfirmed'),
  })

/** What one account leaves behind on a device beside its sign-in and the device database. */
const TRACES = [...Object.values(DRIVE_KEYS), PUSH_REGISTERED, LAST_PUSH_REGISTRATION_TIME]

/** Whose data are to go from the device; without a sign-in id those of all sign-ins of the account. */
interface Left {
  accountId: string | null
  sessionId: string | null
  keepsUnsent?: boolean
}

/**
 * Whoever closes the page before everything is removed leaves this to the next one. A sign-out that somebody has asked
 * for has a place of its own: whatever ends by itself in another tab can't take it from there.
 */
export const UNFINISHED_SIGN_OUTS = [
  'kivrel_unfinished_sign_out_v1',
  'kivrel_unfinished_sign_in_end_v1',
] as const
const markerOf = ({ keepsUnsent }: Left) => UNFINISHED_SIGN_OUTS[keepsUnsent ? 1 : 0]

export function createSignOut(session: Session, deletion: AccountDeletionCleanup) {
  const { token, user, generation } = session

  /**
   * Asked again while it runs, it has one outcome. The deletion of the account has more to do, and what ends by itself
   * less: whoever asks to leave meanwhile gets all of it.
   */
  const underWay = singleFlight(signOut)
  generation.subscribe(underWay.forget)
  const logout = (options: SignOutOptions = {}) =>
    options.clearWebPushOwnerForDeletedAccount || options.keepsUnsent ? signOut(options) : underWay(options)

  /**
   * Ends the sign-in of this page at once, then cleans up stage by stage and says which stages it can vouch for.
   * A person may sign in again meanwhile: what is theirs by then is left alone.
   */
  async function signOut({
    requireLocalCleanup = true,
    requireServerRevocation = true,
    clearWebPushOwnerForDeletedAccount: deleted = false,
    skipServerRevocation = false,
    keepsUnsent = false,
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
    const deactivating = deactivateNativePush(leaving.token)
    const pushRevocation = revokeNativePush(leaving.token, deactivating)
    session.forget()
    // At once: the next person may sign in long before the rest is done.
    const activitiesEnded = endAccountActivities(stillOut)
    const left: Left = {
      accountId: marked?.userId ?? leaving.accountId,
      sessionId: deleted ? null : leaving.sessionId,
      keepsUnsent,
    }
    localStore.write(markerOf(left), JSON.stringify(left))
    const tabCleared = clearStoredSignIn('session', leaving.signIn)
    // Another tab may hold up the rest. Whoever closes the page meanwhile must not find themselves signed in again.
    // One that was ended elsewhere can wait: a page that wakes up sees at first what was stored before it slept, and would
    // remove the next sign-in.
    if (!skipServerRevocation) clearStoredSignIn('persistent', leaving.signIn)
    sessionStore.remove(`${STORE_PERSISTENCE_PREFIX}navigator`)
    clearLocationPrivacyKeys({ local: false })
    const revocation = skipServerRevocation
      ? true
      : revokeOnServer(leaving, deactivating, pushRevocation, webPush.snapshot)

    const deactivation = await deactivating
    const device = await clearDevice(leaving.signIn, left, stillOut)
    const result = {
      localIndexedDbCleanupConfirmed: device.dataCleared,
      localAuthStorageCleanupConfirmed: device.signInCleared && tabCleared !== 'unconfirmed',
      localNativeAuthCleanupConfirmed:
        !isNativeShell() ||
        ((await nativeCopy) &&
          isPushDeactivated(deactivation) &&
          deactivation.authCredentialDeleted &&
          stillOut()),
      localBackgroundLocationPrivacyCleanupConfirmed: await stopLocation(leaving.token, stillOut),
      localNativeLocationCleanupConfirmed: await clearNativeAuthToken(leaving.token, deleted, stillOut),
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
      throw createCleanupError()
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
    const left = deleted ? readAuthStorageRecord(currentAuthPlace()) : getCurrentSignIn()
    const own = token.value ?? left?.token ?? null
    const known = own ?? left?.refreshToken ?? null
    const stored = known ? findStoredSignIn(known) : null
    return {
      token: own,
      newestToken: stored?.token ?? own,
      refreshToken: stored?.refreshToken ?? null,
      signIn: readTokenSignIn(known),
      accountId: user.value ? String(user.value.id) : readTokenUserId(known),
      sessionId: readTokenIdentity(known)?.sessionId ?? null,
    }
  }

  /** Chats, routes and whatever else of the account lies on the device, unless somebody else has moved in. */
  async function clearDevice(signIn: string | null, left: Left, stillOut: () => boolean) {
    const { accountId, sessionId, keepsUnsent } = left
    let signInCleared = false
    try {
      const dataCleared = await withAuthStorageLock(async () => {
        const cleared = clearStoredSignIn('persistent', signIn)
        signInCleared = cleared !== 'unconfirmed'
        const owner = isNativeShell() ? 'leaving' : deviceOwner(accountId, sessionId)
        if (!signInCleared || owner === 'unknown') return false
        if (cleared === 'other' || owner === 'other' || !stillOut()) return true

        clearLocationPrivacyKeys({ session: false })
        const tracesCleared = TRACES.map(localStore.remove).every(Boolean)
        const writer = keepsUnsent ? accountId : null
        clearStorePersistence(writer)
        if (!isNativeShell()) forgetWebPushOwner()
        // The service may be out of reach, and would go on sending to this browser.
        await Promise.all([clearAll(writer), isNativeShell() || unsubscribeWebPush()])
        return tracesCleared
      })
      if (dataCleared) localStore.remove(markerOf(left))
      return { signInCleared, dataCleared }
    } catch (error) {
      logger.warn('The data of the account could not be removed', safeAuthErrorMetadata(error))
      return { signInCleared, dataCleared: false }
    }
  }

  async function endAccountActivities(stillOut: () => boolean) {
    for (const end of featureHooks.accountEndings) {
      if (!stillOut()) return
      await end().catch(error => logger.warn('An activity of the account could not be ended', error))
    }
  }

  for (const marker of UNFINISHED_SIGN_OUTS) {
    const left = parseJson(localStore.read(marker)) as Left | null
    if (left) void clearDevice(null, left, () => !token.value)
  }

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
