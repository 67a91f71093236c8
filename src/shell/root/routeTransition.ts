/** The main screens lie side by side, and each arrives from its own side. */
export function routeTransitionName(from?: number, to?: number) {
  if (!from || !to) return 'fade'
  return to > from ? 'slide-left' : 'slide-right'
}
