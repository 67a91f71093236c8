import { createSerialQueue } from '@/lib/createSerialQueue'
import { isNativeShell } from '@/lib/nativeShell'
import { localStore } from '@/lib/safeStorage'
import { clearForSignIn } from '../device/deviceDatabase'
import { featureHooks, isLocalCleanupConfirmed } from '../featureHooks'
import { LOCATION_PRIVACY_RESUME_EVENT } from '../locationPrivacy'
import { resumePushRegistrationSession } from '../push/lifecycle'
import { nativePushTokenBridge } from '../push/nativePushTokenBridge'
import { revokePushInstallation } from '../push/pushRevocations'
import { unsubscribeWebPush } from '../push/unsubscribeWebPush'
import { captureWebPushCredentialSnapshot, forgetWebPushCredential } from '../push/webPushCredential'
import { readWebPushOwner, restoreWebPushOwner, writeWebPushOwner } from '../push/webPushOwner'
import { clearStorePersistence } from '../storePersistence'
import { createCleanupError, type CleanupStage } from './authErrors'
import { authPlaceFor, clearAllAuthStorage, REMEMBER_ME, writeAuthStorage } from './authStorage'
import {
  removeNativeAuthCredential,
  removeNativeAuthCredentialIfExact,
  writeNativeAuthCredential,
} from './nativeCredential'
import type { Session } from './session'
import { UNFINISHED_SIGN_OUTS } from './signOut'
import type { TokenPair, TokenRefresh } from './tokenRefresh'
import { readTokenIdentity } from './tokens'
import type { User } from './user'
import { withAuthStorageLock } from './withAuthStorageLock'

interface NewSignIn extends TokenPair {
  user: User
  rememberMe: boolean
}

type Stages = [CleanupStage, (accountId: string) => Promise<boolean>][]

/** Makes an accepted sign-in the one of this device: first everything of the account before it has to go. */
export function createSignInCommit(session: Session, { scheduleTokenRefresh }: TokenRefresh) {
  const inOrder = createSerialQueue()

  /** False when the attempt was given up or overtaken; `isOwned` tells. */
  const commitSignIn = (signIn: NewSignIn, isOwned: () => boolean): Promise<boolean> =>
    inOrder(async () => {
      if (!isOwned()) return false
      return withAuthStorageLock(async () => {
        if (!(await clearDevice(signIn.user.id, isOwned))) return false
        return isNativeShell() ? commitAuthSession(signIn, isOwned) : commitAsPushOwner(signIn, isOwned)
      })
    })

  async function clearDevice(accountId: string, isOwned: () => boolean): Promise<boolean> {
    for (const [stage, clear] of isNativeShell() ? nativeStages : browserStages) {
      const cleared = await clear(accountId).catch(() => false)
      if (!isOwned()) return false
      if (!cleared) throw createCleanupError(stage)
    }
    return true
  }

  /** Push messages of this browser belong to the new sign-in, unless it comes to nothing. */
  async function commitAsPushOwner(signIn: NewSignIn, isOwned: () => boolean): Promise<boolean> {
    const before = readWebPushOwner()
    if (!before.confirmed) throw createCleanupError('web_push_owner_read')
    const restore = () => {
      if (!restoreWebPushOwner(before)) throw createCleanupError('web_push_owner_restore')
    }

    const identity = readTokenIdentity(signIn.accessToken)
    const ours = identity?.userId === signIn.user.id && writeWebPushOwner(identity.userId, identity.sessionId)
    if (!ours) throw createCleanupError('web_push_owner_write')
    const committed = await commitAuthSession(signIn, isOwned).catch(error => {
      restore()
      throw error
    })
    if (!committed) restore()
    return committed
  }

  async function commitAuthSession(signIn: NewSignIn, isOwned: () => boolean): Promise<boolean> {
    const { accessToken, refreshToken, user, rememberMe } = signIn
    const copy = await writeNativeAuthCredential(accessToken, isOwned)
    if (copy === 'unconfirmed') {
      // The phone may have taken it all the same.
      void removeNativeAuthCredentialIfExact(accessToken)
      throw createCleanupError()
    }
    if (copy === 'superseded') return false

    const stored =
      clearAllAuthStorage() &&
      localStore.write(REMEMBER_ME, String(rememberMe)) &&
      writeAuthStorage(authPlaceFor(rememberMe), {
        token: accessToken,
        user: JSON.stringify(user),
        refreshToken,
      })
    if (!stored) {
      clearAllAuthStorage()
      localStore.remove(REMEMBER_ME)
      session.forget()
      await removeNativeAuthCredentialIfExact(accessToken)
      throw createCleanupError()
    }

    // The device is cleared: what an earlier sign-out has left to do would only take what is written from now on.
    UNFINISHED_SIGN_OUTS.forEach(localStore.remove)
    session.user.value = user
    session.holdToken(accessToken, { replaceSession: true })
    session.generation.advance()
    window.dispatchEvent(new Event(LOCATION_PRIVACY_RESUME_EVENT))
    resumePushRegistrationSession(accessToken)
    session.connectSocket()
    void handToNativePlugins(accessToken)
    scheduleTokenRefresh()
    return true
  }

  /** The phone itself sends positions with the token, as long as it is the one of this sign-in. */
  async function handToNativePlugins(accessToken: string) {
    const isCurrent = () => session.token.value === accessToken
    try {
      const plugins = await featureHooks.nativePlugins()
      if (isCurrent()) await plugins.updateAuthToken(accessToken)
      if (!isCurrent()) await plugins.clearAuthTokenIfCurrent(accessToken)
    } catch {
      // The start-up of the next visit hands it over again.
    }
  }

  return commitSignIn
}

const nativeStages: Stages = [
  ['indexeddb_clear', clearDatabase],
  [
    'native_push_deactivate',
    async () => {
      if (!nativePushTokenBridge.isAvailable()) return false
      const { deactivated, authCredentialDeleted } = await nativePushTokenBridge.deactivateInstallation({})
      return deactivated === true && authCredentialDeleted === true
    },
  ],
  ['native_auth_remove', removeNativeAuthCredential],
  [
    'native_location_clear',
    async () => isLocalCleanupConfirmed(await (await featureHooks.nativePlugins()).updateAuthToken('')),
  ],
]

const browserStages: Stages = [
  ['indexeddb_clear', clearDatabase],
  ['web_push_disable', unsubscribeWebPush],
  [
    'web_push_revoke',
    async () => {
      const { snapshot } = captureWebPushCredentialSnapshot()
      // Nothing reaches this browser by now: a service that can't agree keeps nobody from signing in.
      await revokePushInstallation({ snapshot })
      return forgetWebPushCredential()
    },
  ],
]

/** What the account itself has still to send may have outlived its last sign-in. */
async function clearDatabase(accountId: string) {
  clearStorePersistence(accountId)
  return clearForSignIn(accountId)
}
