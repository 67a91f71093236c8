import type { Router } from 'vue-router'
import { forgetPress } from '@/lib/ignoreDoublePress'
import { isSignedIn } from '../root/presence'
import { routeAccessGuard } from '../routeGuards'
import { previousPaths, stepBack } from './appHistory'

/** Whoever has signed out would only be asked to sign in again, and whoever has signed in needs no entrance. */
export async function isOpen(router: Router, path: string) {
  const screen = router.resolve(path)
  return !(screen.meta.isEntrance && isSignedIn.value) && (await routeAccessGuard(screen)) === true
}

/**
 * Back to the nearest other screen of this visit that is still open; false where there is none. The browser itself goes
 * there: it also knows what was open, and how far somebody had read.
 */
export async function goToPreviousScreen(router: Router): Promise<boolean> {
  const { fullPath } = router.currentRoute.value
  const latestFirst = [...previousPaths(router.options.history.state)].reverse()
  for (const [index, path] of latestFirst.entries()) {
    if (path === fullPath || !(await isOpen(router, path))) continue
    // Whoever presses once more wants to go back further.
    forgetPress()
    stepBack(index + 1)
    return true
  }
  return false
}
