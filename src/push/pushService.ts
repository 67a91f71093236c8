import { isNativeShell } from '@/lib/nativeShell'
import { logger } from '@/server/logger'
import { startFCMTokenRefresh } from './browser/tokenRefresh'
import { getFCMToken } from './browser/webSubscription'
import { registerTokenWithBackend } from './registerTokenWithBackend'

/* What signing in and out, and the start, ask of push messages; loaded when they first do. */

export * from './analytics'
export { showNotification } from './browser/webPush'
export { revokeCurrentPushRegistration } from './revokeCurrentPushRegistration'

/** Browsers don't load it. */
async function startOnPhone() {
  const phone = await import('./native/initializeNativePushNotifications')
  return phone.initializeNativePushNotifications()
}

/** Has push messages come to this device for whoever is signed in, when the person allows them. */
export async function initializePushNotifications(): Promise<boolean> {
  try {
    if (isNativeShell()) return await startOnPhone()
    const token = await getFCMToken()
    if (!token) return false
    const registered = await registerTokenWithBackend(token)
    startFCMTokenRefresh()
    return registered
  } catch (failure) {
    logger.warn('Push notification initialization failed', failure)
    return false
  }
}
