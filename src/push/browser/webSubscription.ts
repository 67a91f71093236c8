import { areNotificationsAllowed } from '@/lib/areNotificationsAllowed'
import { isNativeShell } from '@/lib/nativeShell'
import { withDeadline } from '@/lib/withDeadline'
import { logger } from '@/server/logger'
import { getInstallationIdentity } from '@/server/push/installation'
import { settings } from '@/settings'

/* The one place that knows how push messages reach a browser. */

/** The public key under which the service sends them. */
export const VAPID_KEY = settings.vapidKey
/** With it a device registers without the internet, as on the computer of whoever works on Kivrel. */
const LOCAL_KEY = 'local'

const WORKER_MS = 5000
const TOKEN_MS = 10_000

/** Where push messages reach this browser, null when they can't or may not. Never asks the person. */
export async function getFCMToken(): Promise<string | null> {
  if (isNativeShell() || !VAPID_KEY || !areNotificationsAllowed()) return null
  try {
    // Without a worker, or without a way to the maker of the browser, neither ever settles.
    const registration = await withDeadline(WORKER_MS, () => navigator.serviceWorker.ready)
    if (VAPID_KEY === LOCAL_KEY) return `local-${getInstallationIdentity().installation_id}`
    return await withDeadline(TOKEN_MS, async () => {
      const { askCloudForToken } = await import('./cloudToken')
      return askCloudForToken(registration)
    })
  } catch (failure) {
    logger.warn('This browser gets no push messages:', failure)
    return null
  }
}

/** Browsers hand push messages to the worker alone, so there is nothing to hear and nothing to end. */
export const onForegroundMessage = (_hear: (message: unknown) => void) => () => {}
