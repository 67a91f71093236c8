import { hasNativePlugin, nativePlugin } from '@/lib/nativeShell'
import { phoneAnswer } from '@/lib/phoneAnswer'

/** What the phone reports of the installation that receives push messages. Anything may be missing. */
export interface NativePushInstallation {
  /** It holds the credential of a registration. */
  configured?: boolean
  registrationDesired?: boolean
  installationId?: string
  credential?: string
  /** Every change of the installation raises it. */
  generation?: number
  applicationId?: string
  notificationLocale?: string
  notificationLocaleRevision?: number
}

export interface NativePushDeactivation extends NativePushInstallation {
  deactivated?: boolean
  authCredentialDeleted?: boolean
}

interface OfSignIn {
  /** Ends only what belongs to the sign-in of this token. */
  expectedAuthToken?: string
}

interface PushTokenBridge {
  getInstallation(): Promise<NativePushInstallation>
  /** Keeps the credential of a registration, unless the installation has changed since `expectedGeneration`. */
  configureInstallation(options: {
    installationId: string
    credential: string
    expectedGeneration: number
  }): Promise<{ applied?: boolean; generation?: number }>
  /** Ends push messages to the phone. */
  deactivateInstallation(options: OfSignIn): Promise<NativePushDeactivation>
  deactivateInstallationIfGeneration(options: { expectedGeneration: number }): Promise<unknown>
  /** Gives up the phone's push token itself, now or as soon as there is a network. */
  unregisterInstallation(
    options: OfSignIn,
  ): Promise<{ localTokenDeleted?: boolean; retryScheduled?: boolean }>
  /** A token that came while no page was there to hear of it. */
  getPendingToken(): Promise<{ hasPending?: boolean; token?: string; revision?: number }>
  acknowledgePendingToken(options: { revision: number }): Promise<{ acknowledged?: boolean }>
  setNotificationLocale(options: { locale: 'ru' | 'en' }): Promise<NativePushInstallation>
}

const NAME = 'PushTokenBridge'
const plugin = nativePlugin<PushTokenBridge>(NAME)

/**
 * Push messages of the phone's own application. Ask `isAvailable` first; every other call may reject, and does so when
 * the phone is silent.
 */
export const nativePushTokenBridge: PushTokenBridge & { isAvailable(): boolean } = {
  isAvailable: () => hasNativePlugin(NAME),
  getInstallation: () => phoneAnswer(() => plugin.getInstallation()),
  configureInstallation: options => phoneAnswer(() => plugin.configureInstallation(options)),
  deactivateInstallation: options => phoneAnswer(() => plugin.deactivateInstallation(options)),
  deactivateInstallationIfGeneration: options =>
    phoneAnswer(() => plugin.deactivateInstallationIfGeneration(options)),
  unregisterInstallation: options => phoneAnswer(() => plugin.unregisterInstallation(options)),
  getPendingToken: () => phoneAnswer(() => plugin.getPendingToken()),
  acknowledgePendingToken: options => phoneAnswer(() => plugin.acknowledgePendingToken(options)),
  setNotificationLocale: options => phoneAnswer(() => plugin.setNotificationLocale(options)),
}
