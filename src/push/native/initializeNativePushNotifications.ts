import { phoneAnswer } from '@/lib/phoneAnswer'
import { singleFlight } from '@/lib/singleFlight'
import { useLatest } from '@/lib/useLatest'
import { pushPlugin } from '@/phone/pushPlugin'
import { logger } from '@/server/logger'
import { nativePushTokenBridge as bridge } from '@/server/push/nativePushTokenBridge'
import { storePushRegistrationTime } from '@/server/push/unsubscribeWebPush'
import { registerTokenWithBackend } from '../registerTokenWithBackend'
import { ensurePushListener } from './ensurePushListener'
import { hearPushes } from './hearPushes'

const starts = useLatest()

/**
 * Has push messages come to this phone, when the person allows them. The question to them pauses the application, and
 * whatever starts this anew on their return joins in.
 */
export const initializeNativePushNotifications = singleFlight(async () => {
  const signIn = starts.start()
  // The next person's start is not this one.
  signIn.signal.addEventListener('abort', initializeNativePushNotifications.forget)
  try {
    await hearPushes()
    if (!(await isAllowed()) || !signIn.current) return false
    await ensurePushListener('registration', ({ value }) => void register(value))
    await ensurePushListener('registrationError', ({ error }) =>
      logger.warn('The phone gets no push token:', error),
    )
    if (bridge.isAvailable()) await registerPendingToken()
    // The newest token comes by the event above.
    await phoneAnswer(() => pushPlugin.register())
    return true
  } catch (failure) {
    logger.warn('The phone’s push messages are not there:', failure)
    return false
  }
})

async function isAllowed() {
  const { receive } = await phoneAnswer(() => pushPlugin.checkPermissions())
  return (receive === 'prompt' ? await pushPlugin.requestPermissions() : { receive }).receive === 'granted'
}

async function register(value: string) {
  const token = value.trim()
  if (!token) logger.warn('Native push registration returned an empty token')
  const isRegistered = Boolean(token) && (await registerTokenWithBackend(token))
  if (isRegistered) storePushRegistrationTime()
  return isRegistered
}

/** A token that came while the page wasn't there. Until it is registered the phone keeps it for the next start. */
async function registerPendingToken() {
  try {
    const { hasPending, token, revision } = await bridge.getPendingToken()
    if (!hasPending || !token || revision === undefined) return
    if (await register(token)) await bridge.acknowledgePendingToken({ revision })
  } catch (failure) {
    logger.warn('Pending native push token remains queued', failure)
  }
}
