import { withDeadline } from '@/lib/withDeadline'
import { announceConnectivity, API_CONNECTIVITY_FAILURE_EVENT } from '@/server/connectivity'
import { logger } from '@/server/logger'
import { checkPageReachable } from './checkPageReachable'
import { isPendingScreenUnreachable, pendingScreen } from './pendingScreen'
import { claimStaleModuleReload, clearStaleModuleReloadMark, createRecoveryQueryValue } from './reloadMarks'
import { MODULE_RECOVERY_QUERY } from './staleModule'
import { showStaleModuleFallback } from './staleModuleFallback'
import { isBusy, whenHarmless } from './typing'
import { deleteVersionedAppCaches } from './versionedAppCaches'

const WORKER_ANSWER_MS = 1200

interface Options {
  /** Somebody has agreed to lose what they were doing. */
  agreed?: boolean
}

/** The recovery that is under way. */
let current: Options | null = null

/** A reload would cost the screen that is still there, with all that somebody is writing. */
const wouldLoseScreen = async () =>
  !document.querySelector('#app > .app-shell-loader') && !(await checkPageReachable())

/**
 * A script of this page's release can't be loaded any more: reloads the page once, past all caches. When that
 * hasn't helped, or can't, a plain dialog says so. Neither a call nor what somebody types is lost unless they have `agreed`.
 */
export async function recoverStaleModule(source: string, options: Options = {}) {
  if (current) {
    // The recovery under way may be waiting until a reload costs nothing: once somebody has agreed, it may go on.
    current.agreed ||= options.agreed
    return
  }
  current = options
  if (!(await reloadOnce(source, options))) current = null
}

/** Whether the page is about to end. */
async function reloadOnce(source: string, options: Options): Promise<boolean> {
  if (await wouldLoseScreen()) {
    logger.warn(`Модуль не загрузился без сети (${source})`)
    // The banner finds out what is missing, and says so.
    announceConnectivity(API_CONNECTIVITY_FAILURE_EVENT, { code: 'ERR_NETWORK', method: 'GET' })
    isPendingScreenUnreachable.value = Boolean(pendingScreen.value)
    return false
  }
  if (isBusy() && !options.agreed) {
    // Whoever wants to go to a screen gets an answer; all else can wait.
    if (source === 'router') offerRetry(source, options)
    else whenHarmless(() => recoverStaleModule(source, options))
    return false
  }
  if (!claimStaleModuleReload()) {
    logger.error(
      `Модуль не загрузился и после recovery-перезагрузки (${source}) — показываем безопасный экран`,
    )
    offerRetry(source, options)
    return false
  }
  logger.warn(`Модуль устарел после выпуска, перезагружаем страницу (${source})`)
  try {
    await purgeAppCachesAndReload(options)
    return true
  } catch {
    logger.error('Recovery-перезагрузка модуля не удалась')
    offerRetry(source, options)
    return false
  }
}

function offerRetry(source: string, options: Options) {
  showStaleModuleFallback(async () => {
    if (await wouldLoseScreen()) return offerRetry(source, options)
    clearStaleModuleReloadMark()
    void recoverStaleModule(`${source}:manual`, { ...options, agreed: true })
  })
}

async function purgeAppCachesAndReload(options: Options) {
  await Promise.allSettled([deleteVersionedAppCaches(), requestWorkerCacheClear()])
  // Meanwhile somebody may have begun to type or to talk.
  if (options.agreed) reload()
  else await whenHarmless(reload, () => isBusy() && !options.agreed)
}

function reload() {
  const marked = new URL(pendingScreen.value?.fullPath ?? location.href, location.href)
  marked.searchParams.set(MODULE_RECOVERY_QUERY, createRecoveryQueryValue())
  location.replace(marked)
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
