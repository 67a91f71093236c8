import { phoneAnswer } from '@/lib/phoneAnswer'
import { pushPlugin } from '@/phone/pushPlugin'
import { logger } from '@/server/logger'
import { nativePushTokenBridge, type NativePushDeactivation } from '@/server/push/nativePushTokenBridge'
import type { PushShutdown } from '../revokeCurrentPushRegistration'
import { endCredentialRetries } from './registerPhone'

/** Ends what this phone receives for the sign-in of the token. */
export function stopPushOnPhone(token: string | null, isFenced: boolean): PushShutdown {
  endCredentialRetries()
  // Whoever picks up the phone next may be somebody else.
  pushPlugin.removeAllDeliveredNotifications().catch(logger.debug)
  if (isFenced) return { was: Promise.resolve({}), ended: Promise.resolve(true) }

  const ofSignIn = token ? { expectedAuthToken: token } : {}
  const withoutBridge = () =>
    phoneAnswer(() => pushPlugin.unregister()).then(
      () => true,
      () => false,
    )
  if (!nativePushTokenBridge.isAvailable()) return { was: Promise.resolve({}), ended: withoutBridge() }
  return {
    was: nativePushTokenBridge.deactivateInstallation(ofSignIn).catch((failure): NativePushDeactivation => {
      logger.warn('Native push session fence failed', failure)
      return {}
    }),
    ended: nativePushTokenBridge
      .unregisterInstallation(ofSignIn)
      .then(reply => reply.localTokenDeleted === true || reply.retryScheduled === true)
      .catch(withoutBridge),
  }
}
