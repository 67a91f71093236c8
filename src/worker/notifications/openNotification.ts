/// <reference lib="webworker" />
import { asRecord } from '@/lib/unknown'
import { logger } from '@/server/logger'
import { normalizeNotificationNavigationPath } from '@/shell/back/notificationPath'
import { targetOfPush } from '@/shell/back/pushTarget'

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
  const target = targetOfPush(data)
  const path = normalizeNotificationNavigationPath(target)
  if (target && !path) return logger.warn('[SW] Notification navigation target rejected')

  const pages = await self.clients.matchAll({ type: 'window', includeUncontrolled: true })
  const page = pages.find(({ url }) => !OTHER_PAGES.test(new URL(url).pathname))
  if (!page) return void (await self.clients.openWindow(path ?? '/'))
  // What has no place of its own, such as a call that rings over every screen, leaves people where they are.
  if (path) page.postMessage({ type: 'PUSH_NAVIGATION', url: path, data })
  await page.focus()
}
