import { pause } from '@/lib/pause'
import { isCount } from '@/lib/unknown'
import { useLatest, type Run } from '@/lib/useLatest'
import { getAuthToken } from '@/server/auth/authStorage'
import { getInstallationIdentity, runSerialized } from '@/server/push/installation'
import { nativePushTokenBridge, type NativePushInstallation } from '@/server/push/nativePushTokenBridge'
import { registerPushInstallation, type PushDevice } from '../registerPushInstallation'

/** Without a credential the phone can't end its push messages by itself, so it asks for one again. */
const RETRY_AFTER_MS = [2000, 5000, 15_000, 30_000]

const retrying = useLatest()
let retries: Run | undefined
let newestToken = ''

export const endCredentialRetries = retrying.end

/** Has push messages come to this phone for whoever is signed in. */
export async function registerPhone(token: string): Promise<boolean> {
  newestToken = token
  const { registered, credentialReady } = await register()
  if (credentialReady) endCredentialRetries()
  else void retry()
  return registered
}

const register = () => runSerialized(() => registerPushInstallation(newestToken, getAuthToken, readPhone))

/** Once in a sign-in: after the last attempt only a new start of the application goes on. */
async function retry() {
  if (retries?.current) return
  const run = (retries = retrying.start())
  for (const ms of RETRY_AFTER_MS) {
    await pause(ms, run.signal)
    if (!run.current) return
    if ((await register()).credentialReady) return endCredentialRetries()
  }
}

async function readPhone(): Promise<PushDevice> {
  const identity = getInstallationIdentity()
  const { installation_id } = identity
  const hasBridge = nativePushTokenBridge.isAvailable()
  const phone: NativePushInstallation = hasBridge
    ? await nativePushTokenBridge.getInstallation().catch(() => ({}))
    : {}
  const isOurs =
    phone.configured === true &&
    phone.registrationDesired === true &&
    phone.installationId === installation_id
  const generation = isCount(phone.generation) ? phone.generation : undefined
  let kept: number | undefined

  return {
    about: {
      ...identity,
      application_id: phone.applicationId,
      credential_capable: hasBridge || undefined,
      lifecycle_generation: generation,
      notification_locale: phone.notificationLocale || 'ru',
      notification_locale_revision: isCount(phone.notificationLocaleRevision)
        ? phone.notificationLocaleRevision
        : 0,
    },
    credential: (isOurs && phone.credential) || null,
    async keepCredential(credential) {
      if (generation === undefined) return false
      const reply = await nativePushTokenBridge.configureInstallation({
        installationId: installation_id,
        credential,
        expectedGeneration: generation,
      })
      if (reply.applied === true) kept = reply.generation
      return reply.applied === true
    },
    async takeBack() {
      if (!isCount(kept)) return
      await nativePushTokenBridge.deactivateInstallationIfGeneration({ expectedGeneration: kept })
    },
  }
}
