import { onScopeDispose, ref } from 'vue'
import { useRouter } from 'vue-router'
import { listen } from '@/lib/listen'
import { hasNativePlugin, isNativeShell } from '@/lib/nativeShell'
import { logger } from '@/server/logger'
import { requestOverlayBack } from '@/ui/overlayBack'
import { appPlugin } from '../native/appPlugin'
import { interceptBack, leaveVisit } from './appHistory'
import { createVisitedPaths, fallbackParentPath, isRootPath } from './visitedPaths'

const SECOND_PRESS_MS = 2000
const PHONE_BROWSER = /Android|webOS|iPhone|iPad|iPod|BlackBerry|IEMobile|Opera Mini/i

/**
 * The back action of phones: it closes what lies on top, then walks back through the screens, and on a top screen
 * a second press leaves the application.
 */
export function useBackNavigation() {
  const router = useRouter()
  const visited = createVisitedPaths()
  const isExitHintShown = ref(false)
  let isGoingBack = false
  let isGuarded = false
  let lastRootPress = 0
  const currentPath = () => router.currentRoute.value.path

  async function goTo(path: string) {
    isGoingBack = true
    try {
      await router.push(path)
    } finally {
      isGoingBack = false
    }
  }

  async function back(leave: () => unknown) {
    if (requestOverlayBack()) return
    const path = currentPath()
    const earlier = visited.takeLast(path)
    try {
      if (earlier) await goTo(earlier)
      else if (!isRootPath(path)) await goTo(fallbackParentPath(path))
      else if (Date.now() - lastRootPress < SECOND_PRESS_MS) await leave()
      else {
        lastRootPress = Date.now()
        showExitHint()
      }
    } catch (error) {
      logger.error('The way back failed:', error)
      if (earlier) await goTo(fallbackParentPath(path)).catch(logger.error)
    }
  }

  function showExitHint() {
    isExitHintShown.value = true
    setTimeout(() => (isExitHintShown.value = false), SECOND_PRESS_MS)
    void import('../native/haptics').then(({ haptics }) =>
      isNativeShell() ? haptics.notification('warning') : haptics.vibrate(50),
    )
  }

  const handleBackButton = () => back(() => appPlugin.exitApp())

  async function listenToBackButton() {
    try {
      const handle = await appPlugin.addListener('backButton', handleBackButton)
      return () => void handle.remove()
    } catch (error) {
      logger.warn('The back button is followed through the page instead:', error)
      return listen(document, 'backbutton', handleBackButton)
    }
  }

  /** One more entry for the present screen: the next back action then ends here, too, and not outside. */
  function pushGuardEntry() {
    const { fullPath, path } = router.currentRoute.value
    const { push, state } = router.options.history
    push(fullPath, { back: state.back, fake: true, path })
  }

  function handlePopState() {
    pushGuardEntry()
    void back(() => {
      if (isNativeShell()) return hasNativePlugin('App') && appPlugin.exitApp()
      isGuarded = false
      leaveVisit()
    })
  }

  function guardHistory() {
    if (isGuarded || !(isNativeShell() || PHONE_BROWSER.test(navigator.userAgent))) return
    isGuarded = true
    pushGuardEntry()
    interceptBack(handlePopState)
  }

  const stopRecording = router.afterEach((to, from, failure) => {
    if (failure) return
    if (!isGoingBack) visited.record(from.path, to.path)
    // Somebody who was about to leave has stayed.
    guardHistory()
  })
  const stopListening = isNativeShell() ? listenToBackButton() : undefined
  void router.isReady().then(guardHistory)

  onScopeDispose(async () => {
    stopRecording()
    interceptBack(null)
    ;(await stopListening)?.()
  })
  return { isExitHintShown }
}
