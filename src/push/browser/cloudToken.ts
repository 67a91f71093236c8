import { initializeApp, type FirebaseError } from '@firebase/app'
import { getMessaging, getToken, isSupported } from '@firebase/messaging'
import { settings } from '@/settings'

/* The cloud through which the service sends push messages. Only browsers that get them load its client. */

/** Where the cloud reaches this browser, null when it can't. Our own worker hears the messages. */
export async function askCloudForToken(registration: ServiceWorkerRegistration): Promise<string | null> {
  const messaging = await getWebMessaging()
  if (!messaging) return null
  const { vapidKey } = settings
  const { pushManager } = registration
  const ask = () => getToken(messaging, { vapidKey, serviceWorkerRegistration: registration })
  // Without a subscription the client makes one, and asks for another token.
  const end = async () => (await pushManager.getSubscription())?.unsubscribe()

  try {
    await pushManager.subscribe({ userVisibleOnly: true, applicationServerKey: vapidKey })
  } catch (failure) {
    // The client would take one under a key of before, by which nothing would come.
    if ((failure as Error).name !== 'InvalidStateError') throw failure
    await end()
  }
  try {
    return await ask()
  } catch (failure) {
    if (!isRenewalRefused(failure as FirebaseError)) throw failure
    await end()
    return ask()
  }
}

/** The client, always the same; null in browsers that it can't work in. */
const getWebMessaging = async () =>
  (await isSupported()) ? getMessaging(initializeApp(settings.cloudProject!)) : null

/**
 * The cloud has forgotten the token, and the client would go on asking for it. Where no answer has come, the message names
 * the browser's own error, and the token may still be good.
 */
const isRenewalRefused = ({ code, message }: FirebaseError) =>
  code === 'messaging/token-update-failed' && !message.includes('Error: ')
