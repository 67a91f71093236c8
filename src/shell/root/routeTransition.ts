/** The main screens lie side by side in this order. */
const TRANSITION_ORDER_PATHS = [
  '/login',
  '/register',
  '/dashboard',
  '/map',
  '/create-request',
  '/my-requests',
  '/my-chats',
  '/profile',
]

export function routeTransitionName(from: string, to: string) {
  const [before, after] = [from, to].map(path => TRANSITION_ORDER_PATHS.indexOf(path)) as [number, number]
  if (before < 0 || after < 0) return 'fade'
  return after > before ? 'slide-left' : 'slide-right'
}
