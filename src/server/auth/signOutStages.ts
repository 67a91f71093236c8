import { isNativeShell } from '@/lib/nativeShell'
import { isCount } from '@/lib/unknown'
import { withDeadline } from '@/lib/withDeadline'
import { apiService } from '../api/apiService'
import { acknowledged } from '../api/replies'
import { featureHooks, isLocalCleanupConfirmed, isLocationStopConfirmed } from '../featureHooks'
import { logger } from '../logger'
import { runSerialized } from '../push/installation'
import { nativePushTokenBridge, type NativePushDeactivation } from '../push/nativePushTokenBridge'
import { REVOCATION_TIMEOUT_MS } from '../push/pushRevocations'
import { removeWebPushCredentialSnapshot, type PushCredentialSnapshot } from '../push/webPushCredential'
import { safeAuthErrorMetadata } from './authErrors'

/* What a sign-out ends beside the page: on the phone and on the service. Each stage says whether it can vouch for it. */

/** Long enough for what the stage has to tell the service on a bad line. */
const STAGE_MS = 30_000

export const isPushDeactivated = (
  deactivation: NativePushDeactivation | null,
): deactivation is NativePushDeactivation => deactivation?.deactivated === true

/** Ends push messages to the phone for the account; null when the phone doesn't say so in time. */
export async function deactivateNativePush(token: string | null): Promise<NativePushDeactivation | null> {
  if (!nativePushTokenBridge.isAvailable()) return null
  const options = token ? { expectedAuthToken: token } : {}
  return withDeadline(1500, () => nativePushTokenBridge.deactivateInstallation(options)).catch(() => null)
}

const generationOf = (deactivation: NativePushDeactivation | null) =>
  isCount(deactivation?.generation) ? deactivation.generation : null

export async function revokeNativePush(
  token: string | null,
  deactivating: Promise<NativePushDeactivation | null>,
): Promise<boolean> {
  if (!isNativeShell()) return true
  return runSerialized(async () => {
    const deactivation = await deactivating
    const push = await featureHooks.pushClient()
    return push.revokeCurrentPushRegistration({
      authToken: token,
      alreadySuspended: true,
      localFenceStarted: isPushDeactivated(deactivation),
      networkAlreadyQueued: true,
      pushCredential: deactivation?.credential ?? null,
      credentialInstallationId: deactivation?.installationId ?? null,
      lifecycleGeneration: generationOf(deactivation),
    })
  }).catch(() => false)
}

export async function revokeOnServer(
  { newestToken, refreshToken }: { newestToken: string | null; refreshToken: string | null },
  deactivating: Promise<NativePushDeactivation | null>,
  pushRevocation: Promise<boolean>,
  webPush: PushCredentialSnapshot | null,
): Promise<boolean> {
  const deactivation = await deactivating
  if (!newestToken && !refreshToken) return true
  // It needs a session that isn't over yet.
  await withDeadline(REVOCATION_TIMEOUT_MS, () => pushRevocation).catch(() => {})
  const lifecycle_generation = generationOf(deactivation) ?? undefined
  const pushRegistration =
    isPushDeactivated(deactivation) && deactivation.installationId && deactivation.credential
      ? {
          installation_id: deactivation.installationId,
          push_credential: deactivation.credential,
          lifecycle_generation,
        }
      : (webPush ?? undefined)
  for (let tried = 0; tried < 2; tried++) {
    try {
      const options = { authToken: newestToken ?? undefined, pushRegistration }
      acknowledged(await apiService.logoutSession(refreshToken, options))
      if (webPush) removeWebPushCredentialSnapshot(webPush)
      return true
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

export async function stopLocation(token: string | null, stillOut: () => boolean): Promise<boolean> {
  const stopped = await attempt('Sending positions could not be ended', async () => {
    const location = await featureHooks.backgroundLocation()
    return (
      !stillOut() || isLocationStopConfirmed(await location.awaitPrivacyCleanup({ expectedAuthToken: token }))
    )
  })
  await attempt('The older background location could not be stopped', async () => {
    const older = await featureHooks.backgroundLocationPlugin()
    if (stillOut()) await older.stop()
    return true
  })
  return stopped
}

export async function clearNativeAuthToken(
  token: string | null,
  deleted: boolean,
  stillOut: () => boolean,
): Promise<boolean> {
  if (!isNativeShell()) return true
  return attempt('The phone may still hold the token', async () => {
    const plugins = await featureHooks.nativePlugins()
    if (!stillOut()) return false
    const everything = deleted && !token
    return isLocalCleanupConfirmed(
      await (everything ? plugins.updateAuthToken('') : plugins.clearAuthTokenIfCurrent(token)),
    )
  })
}
