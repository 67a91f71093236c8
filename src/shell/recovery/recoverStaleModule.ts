import { withDeadline } from '@/lib/withDeadline'
import { logger } from '@/server/logger'
import { claimStaleModuleReload, clearStaleModuleReloadMark, recoveryMarker } from './reloadMarks'
import { MODULE_RECOVERY_QUERY } from './staleModule'
import { showStaleModuleFallback } from './staleModuleFallback'
import { deleteVersionedAppCaches } from './versionedAppCaches'

const WORKER_ANSWER_MS = 1200

let isReloading = false

/** It is the network that is missing, and a reload would cost the screen that is still there. */
const wouldLoseScreen = () => !navigator.onLine && !document.querySelector('#app > .app-shell-loader')

/**
 * A script of this page's release can't be loaded any more: reloads the page once, past all caches. When that
 * hasn't helped, or can't, a plain dialog says so.
 */
export function recoverStaleModule(source: string) {
  if (isReloading) return
  if (wouldLoseScreen()) return logger.warn(`Модуль не загрузился без сети (${source})`)
  if (!claimStaleModuleReload()) {
    logger.error(
      `Модуль не загрузился и после recovery-перезагрузки (${source}) — показываем безопасный экран`,
    )
    return offerRetry(source)
  }
  isReloading = true
  logger.warn(`Модуль устарел после выпуска, перезагружаем страницу (${source})`)
  purgeAppCachesAndReload().catch(() => {
    isReloading = false
    logger.error('Recovery-перезагрузка модуля не удалась')
    offerRetry(source)
  })
}

function offerRetry(source: string) {
  showStaleModuleFallback(() => {
    if (wouldLoseScreen()) return offerRetry(source)
    clearStaleModuleReloadMark()
    recoverStaleModule(`${source}:manual`)
  })
}

async function purgeAppCachesAndReload() {
  await Promise.allSettled([deleteVersionedAppCaches(), requestWorkerCacheClear()])
  const address = new URL(location.href)
  address.searchParams.set(MODULE_RECOVERY_QUERY, recoveryMarker())
  location.replace(address)
}

/** The worker gets a moment for what it holds. */
async function requestWorkerCacheClear() {
  const worker = navigator.serviceWorker?.controller
  if (!worker) return
  const { port1, port2 } = new MessageChannel()
  await withDeadline(
    WORKER_ANSWER_MS,
    () =>
      new Promise(resolve => {
        port1.onmessage = resolve
        worker.postMessage({ type: 'CLEAR_CACHE' }, [port2])
      }),
  )
}
