/** How a notification looks and feels in a browser, whether the page or its worker shows it. */
export const NOTIFICATION_DEFAULTS = {
  icon: '/icons/icon-192x192.png',
  vibrate: [200, 100, 200, 100, 400],
}
