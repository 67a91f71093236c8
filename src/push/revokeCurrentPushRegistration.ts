import { isNativeShell } from '@/lib/nativeShell'
import { getAuthToken } from '@/server/auth/authStorage'
import { tokenUserId } from '@/server/auth/tokens'
import type { PushRevocationOptions } from '@/server/featureHooks'
import { logger } from '@/server/logger'
import { getInstallationIdentity, runSerialized } from '@/server/push/installation'
import { pushRegistrationLifecycle } from '@/server/push/lifecycle'
import type { NativePushInstallation } from '@/server/push/nativePushTokenBridge'
import { flushPendingPushRevocations, recordPendingPushRevocation } from '@/server/push/pushRevocations'
import { stopPushInBrowser } from './browser/stopPushInBrowser'
import { stopPushOnPhone } from './native/stopPushOnPhone'

/** The device stops receiving, whatever the service says. */
export interface PushShutdown {
  /** The installation as it was registered until now. */
  was: Promise<NativePushInstallation>
  ended: Promise<boolean>
}

/**
 * Ends push messages to this device, at once here and as soon as possible at the service, which is asked again until it
 * agrees. True when both are done.
 */
export async function revokeCurrentPushRegistration({
  authToken,
  alreadySuspended = false,
  localFenceStarted = false,
  networkAlreadyQueued = false,
  pushCredential,
  credentialInstallationId,
  lifecycleGeneration,
}: PushRevocationOptions = {}): Promise<boolean> {
  const token = authToken ?? getAuthToken()
  if (!alreadySuspended) pushRegistrationLifecycle.suspend(token)
  const { was, ended } = isNativeShell() ? stopPushOnPhone(token, localFenceStarted) : stopPushInBrowser()

  async function tellService() {
    const identity = getInstallationIdentity()
    const { applicationId, credential, installationId, generation } = await was
    const known = { lifecycleGeneration: lifecycleGeneration ?? generation }
    recordPendingPushRevocation({
      userId: tokenUserId(token),
      registrationMetadata: { ...identity, application_id: applicationId },
      ...known,
    })
    const { revoked } = await flushPendingPushRevocations({
      authToken: token,
      pushCredential: pushCredential ?? credential,
      credentialInstallationId: credentialInstallationId ?? installationId ?? identity.installation_id,
      ...known,
    })
    return revoked > 0
  }
  const telling = networkAlreadyQueued ? tellService() : runSerialized(tellService)
  const told = await telling.catch(failure => {
    logger.warn('Push installation revocation queued for retry', failure)
    return false
  })
  return (await ended) && told
}
