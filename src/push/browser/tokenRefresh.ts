import { useAuthStore } from '@/server/auth/authStore'
import { lastPushRegistrationTime, storePushRegistrationTime } from '@/server/push/unsubscribeWebPush'
import { registerTokenWithBackend } from '../registerTokenWithBackend'
import { getFCMToken } from './webSubscription'

const ASK_EVERY_MS = 6 * 60 * 60_000
const KEPT_MS = 7 * 24 * 60 * 60_000

let asking: ReturnType<typeof setInterval> | undefined
let forgetSignIn = () => {}

/** Registers the browser anew each week, for as long as the sign-in lasts: its maker may have given it a new address. */
export function startFCMTokenRefresh() {
  if (asking) return
  asking = setInterval(refreshFcmTokenIfDue, ASK_EVERY_MS)
  forgetSignIn = useAuthStore().onAuthSessionInvalidated(stopFCMTokenRefresh)
  void refreshFcmTokenIfDue()
}

export function stopFCMTokenRefresh() {
  clearInterval(asking)
  asking = undefined
  forgetSignIn()
}

async function refreshFcmTokenIfDue() {
  if (Date.now() - lastPushRegistrationTime() <= KEPT_MS) return
  const token = await getFCMToken()
  if (token && (await registerTokenWithBackend(token))) storePushRegistrationTime()
}
