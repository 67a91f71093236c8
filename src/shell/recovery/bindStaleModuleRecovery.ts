import { watch } from 'vue'
import type { Router } from 'vue-router'
import { listen } from '@/lib/listen'
import { pause } from '@/lib/pause'
import { logger } from '@/server/logger'
import { isSignedIn } from '../root/presence'
import { checkPageReachable } from './checkPageReachable'
import { isPendingScreenUnreachable, pendingScreen, setPendingScreen } from './pendingScreen'
import { recoverStaleModule } from './recoverStaleModule'
import { isStaleModuleError, removeModuleRecoveryMarker } from './staleModule'
import { isTyping } from './typing'

const LOOK_AGAIN_MS = 2000

/** Recovers wherever a script of an old release can surface. Call it before the router makes its first step. */
export function bindStaleModuleRecovery(router: Router) {
  router.onError((error, to, from) => {
    const isStale = isStaleModuleError(error)
    if (isStale) logger.warn('Экран устарел после выпуска новой версии')
    else logger.error('Ошибка навигации:', error)
    // By now they may have gone elsewhere.
    if (to !== pendingScreen.value) return
    // Whoever is signed in by now has sent what they typed at the entrance.
    if (isStale) recoverStaleModule('router', { agreed: from.meta.isEntrance && isSignedIn.value })
    else setPendingScreen(null)
  })
  watch(isPendingScreenUnreachable, isUnreachable => isUnreachable && openWithLine(router), { flush: 'sync' })
  listen(window, 'error', ({ message }) => isStaleModuleError(message) && recoverStaleModule('error'))
  listen(window, 'unhandledrejection', event => {
    if (!isStaleModuleError(event.reason)) return
    event.preventDefault()
    recoverStaleModule('promise rejection')
  })
  // Until its first screen is there, the page still recovers.
  router.isReady().then(() => removeModuleRecoveryMarker(router), logger.debug)
}

/** Opens what a dead line has kept back. Whoever has begun something here meanwhile isn't torn from it. */
async function openWithLine(router: Router) {
  const screen = pendingScreen.value!
  const hadDraft = isTyping()
  const isAwaited = () => isPendingScreenUnreachable.value && pendingScreen.value === screen

  while (isAwaited() && !(await checkPageReachable())) await pause(LOOK_AGAIN_MS)
  if (!isAwaited()) return
  const isBusyHere = (isTyping() && !hadDraft) || document.querySelector('[aria-modal]')
  if (isBusyHere) setPendingScreen(null)
  // Whatever fails now ends above.
  else await router.push(screen.fullPath).catch(logger.debug)
}
