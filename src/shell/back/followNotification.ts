declare global {
  interface Window {
    /** Where a tapped notification leads, until its screen is opened. */
    __pendingNavigationUrl?: string | null
  }
}

export const NOTIFICATION_FOLLOWED_EVENT = 'pushNotificationNavigation'

/**
 * Has the screen opened that a notification leads to. Whatever opens it comes after the first screen, on a bad line much
 * later, and finds this waiting.
 */
export function followNotification(url: string, data?: unknown) {
  window.__pendingNavigationUrl = url
  window.dispatchEvent(new CustomEvent(NOTIFICATION_FOLLOWED_EVENT, { detail: { url, data } }))
}
