import { areNotificationsAllowed } from '@/lib/areNotificationsAllowed'
import { getAuthToken } from '@/server/auth/authStorage'
import type { LocalNotificationOptions } from '@/server/featureHooks'
import { logger } from '@/server/logger'
import { resumePushRegistrationSession } from '@/server/push/lifecycle'
import { soundService } from '@/server/sounds/soundService'
import { followNotification } from '@/shell/back/followNotification'
import { NOTIFICATION_DEFAULTS } from '@/shell/notices/noticeLook'
import { registerTokenWithBackend } from '../registerTokenWithBackend'
import { revokeCurrentPushRegistration } from '../revokeCurrentPushRegistration'
import { getFCMToken, onForegroundMessage } from './webSubscription'

/* Notifications in a browser, for the screens: allow them, show one, end them. None of these throws. */

export { getFCMToken, onForegroundMessage, registerTokenWithBackend }

const ATTEMPTS = 3
/** Where there is no way to the maker of the browser, each attempt takes its time and none succeeds. */
const PATIENCE_MS = 5000
const CLOSES_AFTER_MS = 5000
const DEFAULTS = { ...NOTIFICATION_DEFAULTS, badge: '/icons/icon-144x144.png' }

let lastToken: string | null = null
export const getCurrentFCMToken = () => lastToken

/** Asks the person. True when push messages come to this browser from now on. */
export async function requestNotificationPermission(): Promise<boolean> {
  try {
    if ((await globalThis.Notification?.requestPermission()) !== 'granted') return false
    return await register(ATTEMPTS)
  } catch (failure) {
    logger.warn('Notifications could not be allowed:', failure)
    return false
  }
}

/** Has push messages come to this browser when the person has allowed them before. */
export async function initPushNotifications(): Promise<void> {
  if (areNotificationsAllowed()) await register(1)
}

let endForeground: (() => void) | undefined

async function register(attempts: number): Promise<boolean> {
  const giveUpAt = Date.now() + PATIENCE_MS
  lastToken = await getFCMToken()
  while (!lastToken && --attempts > 0 && Date.now() < giveUpAt) lastToken = await getFCMToken()
  if (!lastToken) return false
  endForeground ??= onForegroundMessage(() => void soundService.playNotification())
  return registerTokenWithBackend(lastToken)
}

/** Shows a notification of the system, when the person allows them. A press on it leads to `url`. */
export function showNotification(title: string, options: LocalNotificationOptions = {}) {
  if (!areNotificationsAllowed()) return
  void soundService.playNotification()
  showByWorker(title, options)
    .catch(() => showByPage(title, options))
    .catch(failure => logger.warn('This browser shows notifications only by its worker:', failure))
}

async function showByWorker(title: string, options: LocalNotificationOptions) {
  if (!navigator.serviceWorker?.controller) throw new Error('No worker')
  const { url = '/', data, type, tag = data?.type ?? type ?? `notification-${Date.now()}` } = options
  const registration = await navigator.serviceWorker.ready
  await registration.showNotification(title, {
    ...DEFAULTS,
    ...options,
    tag: String(tag),
    data: { url, ...data },
  })
}

async function showByPage(title: string, options: LocalNotificationOptions) {
  const notification = new Notification(title, { ...DEFAULTS, ...options })
  notification.onclick = () => {
    window.focus()
    if (options.url) followNotification(options.url)
    notification.close()
  }
  setTimeout(() => notification.close(), CLOSES_AFTER_MS)
}

/** True when no push messages come to this browser any more. The person stays signed in, and may allow them again. */
export async function unsubscribeFromPush(): Promise<boolean> {
  lastToken = null
  const authToken = getAuthToken()
  const ended = await revokeCurrentPushRegistration({ authToken })
  if (authToken === getAuthToken()) resumePushRegistrationSession(authToken)
  return ended
}
