import { useRouter } from 'vue-router'
import { listen } from '@/lib/listen'
import { isNativeShell } from '@/lib/nativeShell'
import { asRecord } from '@/lib/unknown'
import { logger } from '@/server/logger'
import { lazyFeatures } from '../root/lazyFeatures'
import { NOTIFICATION_FOLLOWED_EVENT } from './followNotification'
import { normalizeNotificationNavigationPath } from './notificationPath'

/** Opens the screens that notifications lead to. Whoever isn't signed in is asked to, and comes there afterwards. */
export function usePushNavigation() {
  const router = useRouter()

  async function open(url: unknown) {
    window.__pendingNavigationUrl = null
    const path = normalizeNotificationNavigationPath(url)
    if (!path) return logger.warn('📱 Push notification navigation target rejected')
    // A screen that a bad line holds back comes with the line, as after any other press.
    await router
      .push(path)
      .catch(error => logger.error('📱 The screen of a notification could not be opened:', error))
  }

  async function hearPhone() {
    const { hearPushes } = await lazyFeatures.phonePushes()
    await hearPushes()
  }

  listen(window, NOTIFICATION_FOLLOWED_EVENT, ({ detail }) => void open(asRecord(detail).url))
  if (window.__pendingNavigationUrl) void open(window.__pendingNavigationUrl)
  if (isNativeShell()) hearPhone().catch(error => logger.warn('Taps on notifications are not heard:', error))
}
