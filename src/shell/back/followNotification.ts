declare global {
  interface Window {
    /** Where a tapped notification leads, until its screen is opened. */
    __pendingNavigationUrl?: string | null
  }
}

/**
 * Has the screen opened that a notification leads to. Whatever opens it comes after the first screen, on a bad line much
 * later, and finds this waiting.
 */
export function followNotification(url: string, data?: unknown) {
  window.__pendingNavigationUrl = url
  window.dispatchEvent(new CustomEvent('pushNotificationNavigation', { detail: { url, data } }))
}
