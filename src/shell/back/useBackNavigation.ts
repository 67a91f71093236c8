import { onScopeDispose, ref } from 'vue'
import { useRouter } from 'vue-router'
import { isPhoneBrowser } from '@/lib/isPhoneBrowser'
import { endListenerWithScope, listen } from '@/lib/listen'
import { hasNativePlugin, isNativeShell } from '@/lib/nativeShell'
import { appPlugin } from '@/phone/appPlugin'
import { logger } from '@/server/logger'
import { requestOverlayBack } from '@/ui/overlayBack'
import { layFloor, leaveApp, setBackHandler } from './appHistory'
import { goToPreviousScreen, isOpen } from './goToPreviousScreen'

const SECOND_PRESS_MS = 2000

/**
 * The back action of phones: it closes what lies on top, then walks back through the screens, and on a top screen
 * a second press leaves the application.
 */
export function useBackNavigation() {
  const router = useRouter()
  const isExitHintShown = ref(false)
  let lastRootPress = 0

  async function back() {
    if (requestOverlayBack()) return
    const { parent = '/dashboard', isTop } = router.currentRoute.value.meta
    try {
      if (await goToPreviousScreen(router)) return
      if (!isTop) await router.replace((await isOpen(router, parent)) ? parent : '/')
      else if (Date.now() - lastRootPress < SECOND_PRESS_MS) await leave()
      else {
        lastRootPress = Date.now()
        showExitHint()
      }
    } catch (error) {
      logger.error('The way back failed:', error)
    }
  }

  async function leave() {
    if (!isNativeShell()) leaveApp()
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

  // Whoever left the first screen of a visit before this was there comes back to it without a floor.
  const stopLaying = router.afterEach((_to, _from, failure) => void (failure || layFloor()))
  if (isNativeShell()) endListenerWithScope(listenToBackButton())
  if (isNativeShell() || isPhoneBrowser()) setBackHandler(back)

  onScopeDispose(() => {
    stopLaying()
    setBackHandler(null)
  })
  return { isExitHintShown }
}
