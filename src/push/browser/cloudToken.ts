import { initializeApp } from '@firebase/app'
import { getMessaging, getToken, isSupported } from '@firebase/messaging'
import { settings } from '@/settings'

/* The cloud through which the service sends push messages. Only browsers that get them load its client. */

/** Where the cloud reaches this browser, null when it can't. Our own worker hears the messages. */
export async function askCloudForToken(registration: ServiceWorkerRegistration): Promise<string | null> {
  const messaging = await getWebMessaging()
  if (!messaging) return null
  await subscribe(registration.pushManager)
  const { vapidKey } = settings
  return (await getToken(messaging, { vapidKey, serviceWorkerRegistration: registration })) || null
}

/** The client, always the same; null in browsers that it can't work in. */
const getWebMessaging = async () =>
  (await isSupported()) ? getMessaging(initializeApp(settings.cloudProject!)) : null

/** The client takes any subscription that is there, also one under a key of before, by which nothing would come. */
async function subscribe(pushManager: PushManager) {
  const options = { userVisibleOnly: true, applicationServerKey: settings.vapidKey }
  try {
    await pushManager.subscribe(options)
  } catch (failure) {
    if ((failure as Error).name !== 'InvalidStateError') throw failure
    await (await pushManager.getSubscription())?.unsubscribe()
    await pushManager.subscribe(options)
  }
}
