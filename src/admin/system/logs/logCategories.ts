/** What the service notes its work under. It uses this list itself, so nothing else belongs in here. */
export const LOG_CATEGORIES = [
  'system',
  'errors',
  'requests',
  'auth',
  'database',
  'websocket',
  'security',
] as const
