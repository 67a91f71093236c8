import { createSerialQueue } from '@/lib/createSerialQueue'
import { isNativeShell } from '@/lib/nativeShell'
import { localStore } from '@/lib/safeStorage'
import type { Locale } from '@/lib/texts'
import { asRecord, isCount, parseJson } from '@/lib/unknown'
import { getAuthToken } from '@/server/auth/authStorage'
import { getInstallationIdentity } from '@/server/push/installation'
import { nativePushTokenBridge, type NativePushInstallation } from '@/server/push/nativePushTokenBridge'
import { normalizeNotificationLocale } from './normalizeNotificationLocale'
import { INTERFACE_LOCALE_KEY } from './useI18n'

const STATE_KEY = 'kivrelNotificationLocaleStateV1'

/** The language of notifications. Of two that arrive in the wrong order, the higher revision counts. */
interface NotificationLocaleState {
  locale: Locale
  revision: number
}

let state: NotificationLocaleState = { locale: 'ru', revision: 0 }

function readNotificationLocaleState(): NotificationLocaleState {
  const { locale, revision } = asRecord(parseJson(localStore.read(STATE_KEY)))
  if (isCount(Number(revision))) {
    state = { locale: normalizeNotificationLocale(locale), revision: Number(revision) }
  }
  return state
}

/** The browser's state for a language, without one for that of the interface; a change gets a new revision. */
export function currentNotificationLocaleState(
  wanted: unknown = localStore.read(INTERFACE_LOCALE_KEY),
): NotificationLocaleState {
  const locale = normalizeNotificationLocale(wanted)
  const { revision, ...known } = readNotificationLocaleState()
  if (known.locale !== locale) {
    state = { locale, revision: revision + 1 }
    localStore.write(STATE_KEY, JSON.stringify(state))
  }
  return { ...state }
}

const inOrder = createSerialQueue()

/** Tells everything that writes notifications which language to write them in. Never fails. */
export function syncNotificationLocale(wanted: unknown): Promise<void> {
  const locale = normalizeNotificationLocale(wanted)
  // At once, so that the revisions follow the order of the calls.
  const webState = isNativeShell() ? null : currentNotificationLocaleState(locale)
  return inOrder(() => publish(locale, webState)).catch(() => {})
}

async function publish(locale: Locale, webState: NotificationLocaleState | null) {
  await tellWorker(locale).catch(() => {})
  if (webState) return tellService(webState)
  if (!nativePushTokenBridge.isAvailable()) return
  // The next language waits behind this one.
  const phone = await nativePushTokenBridge.setNotificationLocale({ locale })
  const revision = Number(phone.notificationLocaleRevision)
  if (!isCount(revision)) return
  await tellService({ locale: normalizeNotificationLocale(phone.notificationLocale), revision }, phone)
}

async function tellWorker(locale: Locale) {
  const workers = navigator.serviceWorker
  if (!workers) return
  const message = { type: 'SET_INTERFACE_LOCALE', locale }
  workers.controller?.postMessage(message)
  const registration = await workers.getRegistration()
  registration?.active?.postMessage(message)
}

async function tellService(
  { locale, revision }: NotificationLocaleState,
  phone: NativePushInstallation = {},
) {
  if (!getAuthToken()) return
  const { platform, installation_id } = getInstallationIdentity()
  const { apiService } = await import('@/server/api/apiService')
  await apiService.syncPushNotificationLocale({
    platform,
    installation_id: phone.installationId || installation_id,
    ...(phone.applicationId && { application_id: phone.applicationId }),
    notification_locale: locale,
    notification_locale_revision: revision,
  })
}
