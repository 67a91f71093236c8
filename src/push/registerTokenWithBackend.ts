import { isNativeShell } from '@/lib/nativeShell'
import { logger } from '@/server/logger'
import { runSerialized } from '@/server/push/installation'
import { withWebPushLifecycleLock } from '@/server/push/lifecycle'
import { registerBrowser } from './browser/registerBrowser'
import { registerPhone } from './native/registerPhone'

/**
 * Has push messages come to this device for whoever is signed in. A browser fetches its token anew under the lock: by
 * then a sign-in in another tab may have ended the one it had.
 */
export async function registerTokenWithBackend(token: string): Promise<boolean> {
  try {
    if (isNativeShell()) return await registerPhone(token)
    return await runSerialized(() => withWebPushLifecycleLock(registerBrowser, { requireLock: true }))
  } catch (failure) {
    logger.warn('This device could not be registered for push messages:', failure)
    return false
  }
}
