import { useRouter } from 'vue-router'
import { listen } from '@/lib/listen'
import { pause } from '@/lib/pause'
import { useAuthStore } from '@/server/auth/authStore'
import { logger } from '@/server/logger'
import { normalizeNotificationNavigationPath } from './notificationPath'

declare global {
  interface Window {
    /** Left by the tap on a notification that has opened the application. */
    __pendingNavigationUrl?: string | null
  }
}

/** Opens the screens that notifications lead to. */
export function usePushNavigation() {
  const router = useRouter()
  const auth = useAuthStore()

  /** Whether the sign-in is known by then. */
  async function waitForUser(attempts: number, every: number): Promise<boolean> {
    while (!auth.user && --attempts > 0) await pause(every)
    return Boolean(auth.user)
  }

  function accept(url: unknown): string | null {
    const path = normalizeNotificationNavigationPath(url)
    if (!path) logger.warn('📱 Push notification navigation target rejected')
    return path
  }

  async function open(path: string): Promise<boolean> {
    try {
      await router.push(path)
      return true
    } catch (error) {
      logger.error('📱 The screen of a notification could not be opened:', error)
      return false
    }
  }

  async function handlePushNavigationEvent({ detail }: CustomEvent<unknown>) {
    const path = accept((detail as { url?: unknown } | null)?.url)
    if (!path) return
    if (!(await waitForUser(21, 200))) logger.warn('📱 A notification is opened without a known user')
    await open(path)
    window.__pendingNavigationUrl = null
  }

  function handleWorkerNavigationMessage({ data }: MessageEvent<{ type?: unknown; url?: unknown } | null>) {
    if (data?.type !== 'PUSH_NAVIGATION') return
    const path = accept(data.url)
    if (path) void open(path)
  }

  /** The handler of taps tries the same path itself; whoever opens it first clears it. */
  async function openPendingNavigation(attempts = 10) {
    await pause(500)
    for (; attempts > 0 && window.__pendingNavigationUrl; attempts--) {
      if (auth.user || attempts === 1) {
        const path = accept(window.__pendingNavigationUrl)
        if (!path || (await open(path))) break
      }
      await pause(300)
    }
    window.__pendingNavigationUrl = null
  }

  listen(window, 'pushNotificationNavigation', handlePushNavigationEvent)
  if (navigator.serviceWorker) listen(navigator.serviceWorker, 'message', handleWorkerNavigationMessage)
  if (window.__pendingNavigationUrl) void openPendingNavigation()
}
