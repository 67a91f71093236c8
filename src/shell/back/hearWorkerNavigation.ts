import { listen } from '@/lib/listen'

/**
 * Hands over where a pressed notice leads, as the phone's taps do. What opens the screens comes after the first one, on a
 * bad line much later, and finds it waiting.
 */
export function hearWorkerNavigation() {
  if (!navigator.serviceWorker) return
  listen(
    navigator.serviceWorker,
    'message',
    ({ data }: MessageEvent<{ type?: string; url?: string } | null>) => {
      if (data?.type !== 'PUSH_NAVIGATION') return
      window.__pendingNavigationUrl = data.url
      window.dispatchEvent(new CustomEvent('pushNotificationNavigation', { detail: data }))
    },
  )
}
