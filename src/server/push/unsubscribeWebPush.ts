import { localStore } from '@/lib/safeStorage'

const LAST_REGISTERED = 'fcm_token_last_refresh'

/** When this device last registered for push messages, in milliseconds since the epoch; 0 when it hasn't. */
export const lastPushRegistration = () => Number(localStore.read(LAST_REGISTERED)) || 0
export const notePushRegistration = () => localStore.write(LAST_REGISTERED, String(Date.now()))

/**
 * Ends push messages to this browser and takes back the notifications that they have brought; true when no more can
 * come. Without a worker there is no subscription, and none will come.
 */
export async function unsubscribeWebPush(): Promise<boolean> {
  localStore.remove(LAST_REGISTERED)
  try {
    const registration = await navigator.serviceWorker?.getRegistration()
    const shown = await registration?.getNotifications?.()
    shown?.forEach(notification => notification.close())
    const subscription = await registration?.pushManager?.getSubscription()
    return subscription ? await subscription.unsubscribe() : true
  } catch {
    return false
  }
}
