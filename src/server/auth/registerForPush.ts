import { areNotificationsAllowed } from '@/lib/areNotificationsAllowed'
import { isNativeShell } from '@/lib/nativeShell'
import { localStore } from '@/lib/safeStorage'
import { logger } from '../logger'
import { neighbours } from '../neighbours'
import { safeAuthErrorMetadata } from './authErrors'

/** Has push messages come to whoever has just signed in. */
export async function registerForPush() {
  if (!isNativeShell() && !areNotificationsAllowed()) return
  try {
    const push = await neighbours.pushClient()
    if (await push.initializePushNotifications()) localStore.write('fcm_registered', 'true')
  } catch (error) {
    logger.warn('Push messages could not be switched on', safeAuthErrorMetadata(error))
  }
}
