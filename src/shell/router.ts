import { createRouter, isNavigationFailure, NavigationFailureType } from 'vue-router'
import { createAppHistory } from './back/appHistory'
import { applyRouteSeo } from './pageMeta'
import { setPendingScreen } from './recovery/pendingScreen'
import { routeAccessGuard } from './routeGuards'
import { kit, routes } from './routes'
import { createScrollRestoration } from './scrollRestoration'

const { capturePosition, scrollBehavior } = createScrollRestoration(() => router.currentRoute.value)

export const router = createRouter({
  history: createAppHistory(),
  routes: import.meta.env.DEV ? [...routes, ...kit] : routes,
  scrollBehavior,
})

router.beforeEach(setPendingScreen)
router.beforeEach(capturePosition)
router.beforeEach(async (to, from) => {
  const isMoveInHistory = router.options.history.location === to.fullPath
  const way = await routeAccessGuard(to, from)
  if (typeof way === 'boolean' || !isMoveInHistory) return way
  // With an entry of its own the other screen would lie behind the closed one, and back never lead past that.
  return { ...router.resolve(way), replace: true }
})
router.afterEach((to, _from, failure) => {
  if (!failure) applyRouteSeo(to)
  // Another way has begun instead.
  if (!isNavigationFailure(failure, NavigationFailureType.cancelled)) setPendingScreen(null)
})
