/// <reference lib="webworker" />
import { asRecord } from '@/lib/unknown'
import { logger } from '@/server/logger'
import { shownAtOf } from '@/shell/back/closeSystemNotifications'
import { normalizeNotificationNavigationPath } from '@/shell/back/notificationPath'
import { CALL_RINGS_MS, isIncomingCallPush, targetOfPush } from '@/shell/back/pushTarget'

declare const self: ServiceWorkerGlobalScope

/**
 * Pages of this origin that are none of the application's, and the administration, where a secret that is shown only once
 * would be lost. A page is known here by the address that it was loaded with.
 */
const OTHER_PAGES = /^\/(news|reset-sw|vk-auth|admin|diagnostics|vehicle)\b/

/** Leads whoever presses a notice to what it tells of: on the page that is open, else in a new window. */
export async function openNotification({ notification }: NotificationEvent): Promise<void> {
  notification.close()
  const data = asRecord(notification.data)
  // All that has no place of its own stands in the list.
  const target = targetOfPush(data) || '/notifications'
  const path = normalizeNotificationNavigationPath(target)
  if (!path) return logger.warn('[SW] Notification navigation target rejected')

  const pages = await self.clients.matchAll({ type: 'window', includeUncontrolled: true })
  const page = pages.find(({ url }) => !OTHER_PAGES.test(new URL(url).pathname))
  if (!page) return void (await self.clients.openWindow(path))
  // A call rings over every screen, and leaves people where they are.
  const isRinging = isIncomingCallPush(data) && Date.now() - shownAtOf(notification) < CALL_RINGS_MS
  if (!isRinging) page.postMessage({ type: 'PUSH_NAVIGATION', url: path, data })
  await page.focus()
}
