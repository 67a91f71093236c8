const STATIC_PATHS = [
  '/',
  '/dashboard',
  '/map',
  '/my-requests',
  '/my-responses',
  '/profile',
  '/support',
  '/friends',
  '/my-chats',
  '/messages',
  '/notifications',
  '/global-chat',
]
const PATH_WITH_ID = /^\/(?:(?:chat|direct-chat|responses|user)\/|city-chats\?chat=)[\w-]{1,128}$/

/** The path when a notification may lead there, else null: what notifications bring comes from outside. */
export const normalizeNotificationNavigationPath = (value: unknown): string | null =>
  typeof value === 'string' && (STATIC_PATHS.includes(value) || PATH_WITH_ID.test(value)) ? value : null
