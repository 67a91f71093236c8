import { computed, reactive, watch } from 'vue'
import { limit } from '@/lib/limit'
import { listen } from '@/lib/listen'
import { singleFlight } from '@/lib/singleFlight'
import { withDeadline } from '@/lib/withDeadline'
import { logger } from '@/server/logger'
import { CRITICAL_SESSION_EVENT } from '@/server/sounds/criticalAudioSession'
import { isPageCovered } from '@/ui/overlayBack'
import { whenHarmless } from '../recovery/typing'
import { isNavigating } from '../root/presence'
import { shouldDeferUpdate } from './bundleSwitch'
import {
  applyOtaUpdate,
  bootstrapOtaUpdates,
  downloadLatestOtaBundle,
  getQueuedOtaBundle,
  subscribeOtaEvents,
  type OtaEvent,
} from './otaUpdates'
import t from './updateTexts'
import { updateHint, updateTitle, type UpdateStatus } from './updateWords'

const STALLED_AFTER_MS = 60_000
const RESTART_MS = 20_000

export function useUpdateOverlay() {
  const state = reactive({
    showOverlay: false,
    status: 'downloading' as UpdateStatus,
    progress: 0,
    version: '',
    errorMessage: '',
    lastProgressAt: 0,
  })

  const isDownloadShown = () => state.showOverlay && state.status === 'downloading'

  /** There is news that nobody has dismissed. */
  let isWanted = false

  const isInTheWay = () => shouldDeferUpdate() || isPageCovered()
  /** Covers neither a call nor the road, nor what somebody writes or has open, such as a call for help: it comes after that. */
  function appear() {
    state.showOverlay = isWanted && !isInTheWay()
    if (isWanted && !state.showOverlay) void comeLater()
  }
  const comeLater = singleFlight(() => whenHarmless(appear, isInTheWay))

  function show(news: Partial<typeof state>) {
    Object.assign(state, { errorMessage: '' }, news)
    isWanted = true
    // Whoever sees it already has asked for what comes of it.
    if (!state.showOverlay) appear()
  }

  const hide = () => void (isWanted = state.showOverlay = false)

  function handleOtaEvent({ type, payload }: OtaEvent) {
    const version = payload.bundle?.version ?? payload.version
    switch (type) {
      case 'download':
        // What else is shown belongs to another bundle.
        if (state.status !== 'downloading') break
        state.progress = limit(Math.round(payload.percent ?? 0), 0, 100)
        state.version = version ?? state.version
        state.lastProgressAt = Date.now()
        break
      case 'downloadComplete':
      case 'updateAvailable':
        // There is nothing to press until the phone has queued it.
        if (state.status === 'downloading') state.progress = 100
        else hide()
        break
      case 'updateQueued':
        show({ status: 'ready', progress: 100, version: version ?? state.version })
        break
      case 'majorAvailable':
      case 'breakingAvailable':
        show({ status: 'available', version: version ?? '' })
        break
      case 'downloadFailed':
      case 'updateFailed':
      case 'bootstrapFailed':
        // Nobody waits for what the phone downloads by itself, and it will try again.
        if (type === 'downloadFailed' && !isDownloadShown()) break
        show({ status: 'error', errorMessage: payload.message || payload.error || t('error.unknown') })
        break
      case 'appReloaded':
      case 'noNeedUpdate':
        hide()
    }
  }

  async function restartForUpdate() {
    state.status = 'installing'
    try {
      // The restart ends this page. Where none comes, people must be able to go on.
      await withDeadline(RESTART_MS, restart, () => new Error(t('error.unknown')))
    } catch (error) {
      const { message } = error as Error
      logger.warn('The update could not be applied:', message)
      Object.assign(state, { status: 'ready', errorMessage: message })
    }
  }

  async function retryUpdateDownload() {
    Object.assign(state, { showOverlay: true, status: 'downloading', progress: 0, errorMessage: '' })
    try {
      await downloadLatestOtaBundle()
    } catch (error) {
      Object.assign(state, { status: 'error', errorMessage: (error as Error).message || t('failed') })
    }
  }

  watch([isDownloadShown, () => state.lastProgressAt], ([isShown], _, onCleanup) => {
    if (!isShown) return
    const timer = setTimeout(() => {
      logger.warn(`The update has not come further for ${STALLED_AFTER_MS / 1000} seconds`)
      Object.assign(state, { status: 'error', errorMessage: t('stalled') })
    }, STALLED_AFTER_MS)
    onCleanup(() => clearTimeout(timer))
  })

  subscribeOtaEvents(handleOtaEvent)
  // Another event may have come after the one that told of it.
  void bootstrapOtaUpdates().then(() => {
    const bundle = getQueuedOtaBundle()
    if (bundle) handleOtaEvent({ type: 'updateQueued', payload: { bundle } })
  })
  listen(window, CRITICAL_SESSION_EVENT, ({ detail }) => detail.active && appear())
  watch(isNavigating, isGuided => isGuided && appear())

  return {
    state,
    title: computed(() => updateTitle(state.status, state.progress)),
    hint: computed(() => state.errorMessage || updateHint(state.status, state.progress)),
    canDismiss: computed(() => state.status !== 'installing'),
    dismissUpdateOverlay: hide,
    restartForUpdate,
    retryUpdateDownload,
  }
}

async function restart() {
  await applyOtaUpdate()
  await new Promise(() => {})
}
