import { hasNativePlugin, nativePlugin } from '@/lib/nativeShell'

/** What the phone reports of the installation that receives push messages. Anything may be missing. */
export interface NativePushInstallation {
  registrationDesired?: boolean
  installationId?: string
  credential?: string
  generation?: number
  applicationId?: string
  notificationLocale?: string
  notificationLocaleRevision?: number
}

export interface NativePushFence extends NativePushInstallation {
  deactivated?: boolean
  authCredentialDeleted?: boolean
}

interface PushTokenBridge {
  getInstallation(): Promise<NativePushInstallation>
  /** Ends push messages to the phone, with a token only those of its sign-in. */
  deactivateInstallation(options?: { expectedAuthToken?: string }): Promise<NativePushFence>
  setNotificationLocale(options: { locale: 'ru' | 'en' }): Promise<NativePushInstallation>
}

const NAME = 'PushTokenBridge'
const plugin = nativePlugin<PushTokenBridge>(NAME)

/** Push messages of the phone's own application. Ask `isAvailable` first; every other call may reject. */
export const nativePushTokenBridge = {
  isAvailable: () => hasNativePlugin(NAME),
  getInstallation: () => plugin.getInstallation(),
  deactivateInstallation: (options: { expectedAuthToken?: string } = {}) =>
    plugin.deactivateInstallation(options),
  setNotificationLocale: (options: { locale: 'ru' | 'en' }) => plugin.setNotificationLocale(options),
}
