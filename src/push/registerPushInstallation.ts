import { readRememberMePreference } from '@/server/auth/authStorage'
import { readAccountDeletionCleanup } from '@/server/auth/accountDeletion'
import { logger } from '@/server/logger'
import { askPushService } from '@/server/push/askPushService'
import { pushRegistrationLifecycle as lifecycle } from '@/server/push/lifecycle'
import { flushPendingPushRevocations, pushRegistrationUrl } from '@/server/push/pushRevocations'

const LIMIT_MS = 10_000

/** The device as the service registers it, and the credential by which a registration can be ended. */
export interface PushDevice {
  about: Record<string, unknown>
  /** From the registration before. */
  credential: string | null
  /** Whether the device has it now. */
  keepCredential(credential: string): Promise<boolean>
  /** The sign-in has ended in the last moment: nothing may come for it. */
  takeBack(credential: string | null): Promise<unknown>
}

interface Registration {
  registered: boolean
  credentialReady: boolean
}
const NOT_REGISTERED: Registration = { registered: false, credentialReady: false }

/**
 * Has push messages come to this device for the sign-in that `currentToken` gives. It belongs to this one sign-in: when
 * that ends meanwhile, or goes on with another token, nothing stays of it.
 */
export async function registerPushInstallation(
  token: string,
  currentToken: () => string | null,
  readDevice: () => Promise<PushDevice>,
): Promise<Registration> {
  const authToken = currentToken()
  const ticket = isDeletionUnfinished() ? null : lifecycle.begin(authToken)
  if (!ticket) return NOT_REGISTERED
  const { signal } = ticket.controller
  const isCurrent = () => lifecycle.isCurrent(ticket, currentToken())
  try {
    const device = await readDevice()
    if (!isCurrent()) return NOT_REGISTERED
    await flushPendingPushRevocations({ authToken })
    if (!isCurrent()) return NOT_REGISTERED

    const body = {
      fcm_token: token,
      ...device.about,
      session_persistent: readRememberMePreference(),
      push_credential: device.credential ?? undefined,
    }
    const reply = await askPushService('POST', pushRegistrationUrl(), {
      limitMs: LIMIT_MS,
      authToken,
      body,
      signal,
    })
    const credential = typeof reply.push_credential === 'string' ? reply.push_credential : device.credential
    const credentialReady = Boolean(credential) && isCurrent() && (await device.keepCredential(credential!))
    if (isCurrent()) return { registered: true, credentialReady }
    await device.takeBack(credential)
  } catch (failure) {
    if (!signal.aborted) logger.warn('This device could not be registered for push messages:', failure)
  } finally {
    lifecycle.finish(ticket)
  }
  return NOT_REGISTERED
}

/** Nothing of a deleted account may come to life again. */
function isDeletionUnfinished() {
  const { confirmed, userId } = readAccountDeletionCleanup()
  return !confirmed || userId !== null
}
