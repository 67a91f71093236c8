import { localStore } from '@/lib/safeStorage'
import { withDeadline } from '@/lib/withDeadline'

/** Written after a sign-in that has registered this device. */
export const PUSH_REGISTERED = 'fcm_registered'
export const LAST_PUSH_REGISTRATION_TIME = 'fcm_token_last_refresh'

/** When this device last registered for push messages, in milliseconds since the epoch; 0 when it hasn't. */
export const lastPushRegistrationTime = () => Number(localStore.read(LAST_PUSH_REGISTRATION_TIME)) || 0
export const storePushRegistrationTime = () =>
  localStore.write(LAST_PUSH_REGISTRATION_TIME, String(Date.now()))

/** What the browser says, undefined when it refuses or is silent: nobody may be kept from signing in or out. */
const answer = <T>(ask: () => Promise<T> | undefined) =>
  withDeadline(2500, async () => ask()).catch(() => undefined)

/**
 * Ends push messages to this browser and takes back the notifications that they have brought; true when no more can
 * come. Browsers without workers or without push messages have no subscription, and may refuse to look for one.
 */
export async function unsubscribeWebPush(): Promise<boolean> {
  localStore.remove(LAST_PUSH_REGISTRATION_TIME)
  const registration = await answer(() => navigator.serviceWorker?.getRegistration())
  const shown = await answer(() => registration?.getNotifications?.())
  shown?.forEach(notification => notification.close())
  const subscription = await answer(() => registration?.pushManager?.getSubscription())
  if (!subscription) return true
  // A subscription ends with its worker at the latest. The next visit brings a new one.
  const ended =
    (await answer(() => subscription.unsubscribe())) || (await answer(() => registration?.unregister()))
  return ended === true
}
