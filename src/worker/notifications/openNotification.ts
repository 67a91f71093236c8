/// <reference lib="webworker" />
import { asRecord } from '@/lib/unknown'
import { logger } from '@/server/logger'
import { normalizeNotificationNavigationPath } from '@/shell/back/notificationPath'
import { targetOfPush } from '@/shell/back/pushTarget'

declare const self: ServiceWorkerGlobalScope

/** Pages of this origin that are none of the application's. */
const OTHER_PAGES = /^\/(news|reset-sw|vk-auth)\b/

/** Leads whoever presses a notice to what it tells of: in the window that is open, else in a new one. */
export async function openNotification({ notification }: NotificationEvent): Promise<void> {
  notification.close()
  const data = asRecord(notification.data)
  const target = targetOfPush(data)
  const path = normalizeNotificationNavigationPath(target)
  if (target && !path) return logger.warn('[SW] Notification navigation target rejected')

  const windows = await self.clients.matchAll({ type: 'window', includeUncontrolled: true })
  const window = windows.find(({ url }) => !OTHER_PAGES.test(new URL(url).pathname))
  if (!window) return void (await self.clients.openWindow(path ?? '/'))
  if (path) window.postMessage({ type: 'PUSH_NAVIGATION', url: path, data })
  await window.focus()
}
