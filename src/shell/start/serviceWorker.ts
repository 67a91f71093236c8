import { listen } from '@/lib/listen'
import { isNativeShell } from '@/lib/nativeShell'
import { clientVersion } from '@/server/clientVersion'
import { logger } from '@/server/logger'
import { errorReporter } from '@/server/reports/errorReporter'
import { checkPageReachable } from '../recovery/checkPageReachable'
import { pendingScreen } from '../recovery/pendingScreen'
import { recoverStaleModule } from '../recovery/recoverStaleModule'
import { claimWorkerReload } from '../recovery/reloadMarks'
import { isBusy, whenHarmless } from '../recovery/typing'
import { isNavigating } from '../root/presence'
import { router } from '../router'
import { useToast } from '../toasts/useToast'

const UPDATE_EVERY_MS = 60_000
/** What nobody has asked for may hold up a screen no longer. */
const UNNOTICED_MS = 500
const { toasts } = useToast()

/** Then it is the browser that wants no workers, and nothing is wrong with ours. */
const SERVICE_WORKER_ENVIRONMENT_REFUSALS =
  /^rejected\.?$|denied permission|the operation is insecure|not supported|unsupported|disabled/i

/** The phone's application brings its own files, as does whatever serves a page to itself over https. */
const isWanted = () =>
  Boolean(navigator.serviceWorker) &&
  !isNativeShell() &&
  !(location.protocol === 'https:' && location.hostname === 'localhost')

export function startServiceWorker() {
  if (!isWanted()) return
  if (document.readyState === 'complete') void registerServiceWorker()
  else listen(window, 'load', registerServiceWorker, { once: true })
  let hasWorker = Boolean(navigator.serviceWorker.controller)
  listen(navigator.serviceWorker, 'controllerchange', () => {
    // A page must not go on with a worker of another release. After a reload for one it brings its own, and a later
    // release must reach it as well.
    if (hasWorker) void reloadForWorker()
    else reloadUnseen()
    hasWorker = true
  })
}

/**
 * A new build can wait. It would close the dialog in which somebody is about to call for help, or take away the toast that
 * tells what has come of it, and a guide that has been loaded anew is silent until the driver touches the screen.
 */
const isInUse = () =>
  isBusy() ||
  isNavigating.value ||
  toasts.value.length > 0 ||
  document.querySelector('[aria-modal=true]') !== null

const reloadForWorker = () => whenHarmless(() => claimWorkerReload() && location.reload(), isInUse)

/**
 * The first worker is of the page's own release, and can wait until a reload isn't seen: while the page is hidden, or in
 * one with the next screen.
 */
function reloadUnseen() {
  /** Whoever takes a photo has the camera in front of the page, which then still holds the field for it. */
  const isNeeded = () => isInUse() || document.querySelector('input[type=file]') !== null
  const isFree = async (patience?: number) =>
    !isNeeded() && (await checkPageReachable(patience)) && !isNeeded()

  listen(document, 'visibilitychange', async () => {
    if (document.hidden && (await isFree()) && document.hidden && claimWorkerReload()) location.reload()
  })
  // The router doesn't tell guards which screens replace the last one. As a step forward, one back would lead in circles.
  const { replace } = router
  let isReplacing = false
  router.replace = to => {
    isReplacing = true
    return replace(to).finally(() => (isReplacing = false))
  }
  router.beforeResolve(async (to, from) => {
    const { history } = router.options
    // Whoever goes back wants to find the screen as they left it.
    const isMoveInHistory = history.location === to.fullPath
    // The map may be about to guide somebody, and would be silent after a reload. Whoever calls for help has no time for one.
    const isUrgent = to.name === 'map' || to.name === 'create-request'
    if (to.matched[0] === from.matched[0] || isUrgent || isReplacing || isMoveInHistory) return
    // Meanwhile they may want to go elsewhere.
    if (!(await isFree(UNNOTICED_MS)) || to !== pendingScreen.value || !claimWorkerReload()) return
    // Only the page that comes now shows the screen, and takes what others have handed over to it.
    history.push(to.fullPath)
    location.reload()
    return new Promise<never>(() => {})
  })
}

/** On a dead line, or while the server changes its release, there is nothing wrong with the worker. */
const registerLater = () => void setTimeout(registerServiceWorker, UPDATE_EVERY_MS)

export async function registerServiceWorker() {
  const address = `/service-worker.js?v=${clientVersion}`
  try {
    const answer = await fetch(address, { method: 'HEAD', cache: 'no-store' }).catch(logger.debug)
    if (!answer || answer.status >= 500) return registerLater()
    const { ok, status, statusText } = answer
    if (!ok) return logger.error(`Service Worker недоступен: ${status} ${statusText}`)
    const options = { scope: '/', updateViaCache: 'none' } as const
    const registration = await navigator.serviceWorker.register(address, options)
    if (registration) follow(registration)
    else reportEnvironment('Service Worker не используется: среда не вернула регистрацию')
  } catch (error) {
    await handleRefusal(error)
  }
}

function follow(registration: ServiceWorkerRegistration) {
  setInterval(() => {
    registration.update().catch(error => logger.warn('Service Worker не обновился:', error))
  }, UPDATE_EVERY_MS)

  // No reload yet: it would keep the old worker busy, and the new one would reload the page again half a minute later.
  listen(registration, 'updatefound', () => {
    const worker = registration.installing
    if (worker) listen(worker, 'error', error => logger.error('Service Worker не установился:', error))
  })

  listen(navigator.serviceWorker, 'message', ({ data }) => {
    const type = (data as { type?: unknown } | null)?.type
    if (type === 'SW_UPDATED') reloadForWorker()
    if (type !== 'MODULE_404' && type !== 'MODULE_ERROR') return
    logger.warn('Service Worker сообщает об устаревшем модуле')
    recoverStaleModule('service worker')
  })
}

function reportEnvironment(message: string) {
  logger.warn(message)
  errorReporter.logMessage(message, 'info', { source: 'frontend', category: 'Environment' })
}

async function handleRefusal(error: unknown) {
  if (!(await checkPageReachable())) return registerLater()
  const message = String((error as Error | null)?.message ?? error).trim()
  if (SERVICE_WORKER_ENVIRONMENT_REFUSALS.test(message)) {
    return reportEnvironment(`Service Worker запрещён средой и не используется: ${message.slice(0, 120)}`)
  }
  logger.error('Service Worker не зарегистрирован:', error)
  if (!message.includes('Failed to update')) return
  try {
    const registrations = await navigator.serviceWorker.getRegistrations()
    await Promise.all(registrations.map(registration => registration.unregister()))
    setTimeout(reloadForWorker, 1000)
  } catch (failure) {
    logger.error('Service Worker не удалён:', failure)
  }
}
