import { getAuthToken, getCurrentSignIn } from '@/server/auth/authStorage'
import { readTokenIdentity } from '@/server/auth/tokens'
import { logger } from '@/server/logger'
import { getInstallationIdentity } from '@/server/push/installation'
import { revokePushInstallation } from '@/server/push/pushRevocations'
import { unsubscribeWebPush } from '@/server/push/unsubscribeWebPush'
import {
  captureWebPushCredential,
  removeWebPushCredential,
  storeWebPushCredential,
  type PushCredentialSnapshot,
} from '@/server/push/webPushCredential'
import {
  claimWebPushOwnership,
  isWebPushOwner,
  readWebPushOwner,
  restoreWebPushOwner,
} from '@/server/push/webPushOwner'
import { currentNotificationLocaleState } from '@/shell/notificationLocale'
import { registerPushInstallation, type PushDevice } from '../registerPushInstallation'
import { getFCMToken } from './webSubscription'

/**
 * Has push messages come to this browser for whoever is signed in. Run it under the lock that all tabs share: a browser
 * has one subscription, and a sign-in in another tab ends it.
 */
export async function registerBrowser(): Promise<boolean> {
  // Another tab may have signed out, which this page doesn't know yet.
  if (!getCurrentSignIn()) return false
  const identity = readTokenIdentity(getAuthToken())
  const { owned, claimed, previousOwner } = await claimWebPushOwnership({
    identity,
    captureCredential: captureWebPushCredential,
    revokeCredential,
    removeCredential: removeWebPushCredential,
  })
  if (!owned) return false

  const isOwner = () => isWebPushOwner(readWebPushOwner(), identity)
  function ownersToken() {
    const token = getAuthToken()
    return isOwner() && isWebPushOwner(readWebPushOwner(), readTokenIdentity(token)) ? token : null
  }
  const token = ownersToken() && (await getFCMToken())
  const registered =
    Boolean(token) && (await registerPushInstallation(token!, ownersToken, readBrowser)).registered
  if (!registered && claimed && isOwner()) restoreWebPushOwner(previousOwner)
  if (registered) askToKeepWorker()
  return registered
}

/**
 * A phone that is nearly full deletes what sites have stored, and with it the worker: nobody would hear of a call for help
 * any more. It spares sites that have asked. Only Firefox would put a question to the person.
 */
function askToKeepWorker() {
  if (!/Firefox/.test(navigator.userAgent)) navigator.storage?.persist?.().catch(logger.debug)
}

const revokeCredential = (snapshot: PushCredentialSnapshot) => revokePushInstallation({ snapshot })

async function readBrowser(): Promise<PushDevice> {
  const identity = getInstallationIdentity()
  const { snapshot } = captureWebPushCredential()
  const held = snapshot?.installation_id === identity.installation_id ? snapshot.push_credential : null
  const { locale, revision } = currentNotificationLocaleState()

  /** Unless somebody else has registered since: then the subscription is theirs. */
  async function endSubscription(received: string) {
    const { snapshot: stored } = captureWebPushCredential()
    if (stored && ![held, received].includes(stored.push_credential)) return false
    if (stored) removeWebPushCredential(stored)
    return unsubscribeWebPush()
  }

  return {
    about: {
      ...identity,
      credential_capable: true,
      notification_locale: locale,
      notification_locale_revision: revision,
    },
    credential: held,
    keepCredential: async credential => storeWebPushCredential(identity.installation_id, credential),
    async takeBack(credential) {
      if (!credential) return
      const ended = await Promise.all([
        revokeCredential({ ...identity, push_credential: credential }),
        endSubscription(credential),
      ])
      if (!ended.includes(true)) logger.warn('Web push activation rollback could not confirm non-delivery')
    },
  }
}
