import type { Router } from 'vue-router'
import { listen } from '@/lib/listen'
import { logger } from '@/server/logger'
import { recoverStaleModule } from './recoverStaleModule'
import { isStaleModuleError, removeModuleRecoveryMarker } from './staleModule'

/** Recovers wherever a script of an old release can surface. Call it before the router makes its first step. */
export function bindRecovery(router: Router) {
  router.onError((error, to) => {
    if (!isStaleModuleError(error)) return logger.error('Ошибка навигации:', error)
    logger.warn('Экран устарел после выпуска новой версии')
    recoverStaleModule('router', { address: to.fullPath })
  })
  listen(window, 'error', ({ message }) => isStaleModuleError(message) && recoverStaleModule('error'))
  listen(window, 'unhandledrejection', event => {
    if (!isStaleModuleError(event.reason)) return
    event.preventDefault()
    recoverStaleModule('promise rejection')
  })
  // Until its first screen is there, the page still recovers.
  router.isReady().then(() => removeModuleRecoveryMarker(router), logger.debug)
}
