import { onScopeDispose, ref } from 'vue'
import { isNavigationFailure, NavigationFailureType, START_LOCATION, useRouter } from 'vue-router'
import { isPhoneBrowser } from '@/lib/isPhoneBrowser'
import { endWithScope, listen } from '@/lib/listen'
import { hasNativePlugin, isNativeShell } from '@/lib/nativeShell'
import { appPlugin } from '@/phone/appPlugin'
import { logger } from '@/server/logger'
import { requestOverlayBack } from '@/ui/overlayBack'
import { routeAccessGuard } from '../routeGuards'
import { interceptBack, leaveVisit, stepBack } from './appHistory'
import { createVisitedPaths } from './visitedPaths'

const SECOND_PRESS_MS = 2000

/**
 * The back action of phones: it closes what lies on top, then walks back through the screens, and on a top screen
 * a second press leaves the application.
 */
export function useBackNavigation() {
  const router = useRouter()
  const visited = createVisitedPaths()
  const isExitHintShown = ref(false)
  let lastRootPress = 0

  /** Whoever has signed out would only be asked to sign in again. */
  const isOpen = async (path: string) => (await routeAccessGuard(router.resolve(path))) === true

  async function takeLastOpen(current: string) {
    let earlier = visited.takeLast(current)
    while (earlier && !(await isOpen(earlier))) earlier = visited.takeLast(current)
    return earlier
  }

  async function goTo(path: string) {
    const failure = await router.replace(path)
    // The screen has kept them, such as for something that isn't saved yet.
    if (isNavigationFailure(failure, NavigationFailureType.aborted)) {
      visited.record(path, router.currentRoute.value.path)
    }
  }

  async function goToParent(parent = '/dashboard') {
    await goTo((await isOpen(parent)) ? parent : '/')
  }

  async function back() {
    if (requestOverlayBack()) return
    const { path, fullPath, meta } = router.currentRoute.value
    // The address has opened something on this screen, such as a request from its list.
    if (fullPath !== path && router.options.history.state.back === path) return stepBack()
    const earlier = await takeLastOpen(path)
    try {
      if (earlier) await goTo(earlier)
      else if (!meta.isTop) await goToParent(meta.parent)
      else if (Date.now() - lastRootPress < SECOND_PRESS_MS) await leave()
      else {
        lastRootPress = Date.now()
        showExitHint()
      }
    } catch (error) {
      logger.error('The way back failed:', error)
      if (earlier) await goToParent(meta.parent).catch(logger.error)
    }
  }

  async function leave() {
    if (!isNativeShell()) leaveVisit()
    else if (hasNativePlugin('App')) await appPlugin.exitApp()
  }

  function showExitHint() {
    isExitHintShown.value = true
    setTimeout(() => (isExitHintShown.value = false), SECOND_PRESS_MS)
    // On a bad line this may fail, and nobody would miss it.
    import('@/phone/haptics')
      .then(({ haptics }) => (isNativeShell() ? haptics.notification('warning') : haptics.vibrate(50)))
      .catch(logger.debug)
  }

  async function listenToBackButton() {
    try {
      return await appPlugin.addListener('backButton', back)
    } catch (error) {
      logger.warn('The back button is followed through the page instead:', error)
      return { remove: listen(document, 'backbutton', back) }
    }
  }

  const stopRecording = router.afterEach((to, from, failure) => {
    // Nobody goes back to a screen that another one has replaced, such as a form that has been sent.
    const isWayBack = !from.meta.isEntrance && !router.options.history.state.replaced
    if (!failure && from !== START_LOCATION && isWayBack) visited.record(from.path, to.path)
  })
  // After a reload only the browser still knows the screen before.
  const before = router.resolve(String(router.options.history.state.back ?? '/'))
  if (!before.meta.isEntrance) visited.record(before.path, router.currentRoute.value.path)
  if (isNativeShell()) endWithScope(listenToBackButton())
  if (isNativeShell() || isPhoneBrowser()) interceptBack(back)

  onScopeDispose(() => {
    stopRecording()
    interceptBack(null)
  })
  return { isExitHintShown }
}
