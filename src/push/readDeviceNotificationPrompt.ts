import { settings } from '@/settings'
import { notificationPromptState, readPlatformSnapshot } from '@/shell/applePlatform'

/** What to tell or to ask about notifications on this device. Where the service sends browsers none, nothing. */
export const readDeviceNotificationPrompt = () =>
  settings.vapidKey
    ? notificationPromptState(readPlatformSnapshot(), globalThis.Notification?.permission)
    : 'hidden'
