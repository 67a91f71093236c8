import { featureHooks } from '@/server/featureHooks'
import { logger } from '@/server/logger'
import { normalizeNotificationNavigationPath } from '../back/notificationPath'

/** Shows a notification of the system. A press on it leads to `url`, if notifications may lead there. */
export async function showLocalNotification(title: string, { body, url }: { body: string; url: string }) {
  const path = normalizeNotificationNavigationPath(url)
  if (!path) logger.warn('Local notification navigation target rejected')
  try {
    const push = await featureHooks.pushClient()
    push.showNotification(title, path ? { body, url: path } : { body })
  } catch (error) {
    logger.warn('A notification could not be shown', error)
  }
}
