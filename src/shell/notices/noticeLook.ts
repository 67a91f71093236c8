/** How a notice of the system looks and feels in a browser, whether the page or its worker shows it. */
export const NOTICE_LOOK = {
  icon: '/icons/icon-192x192.png',
  vibrate: [200, 100, 200, 100, 400],
}
