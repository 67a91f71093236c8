import { watch } from 'vue'
import { listen } from '@/lib/listen'
import { isNativeShell } from '@/lib/nativeShell'
import { interfaceLocale } from '@/lib/texts'
import { useAuthStore } from '@/server/auth/authStore'
import { logger } from '@/server/logger'
import { featureHooks } from '@/server/featureHooks'
import { syncNotificationLocale } from '../notificationLocale'
import { deliverNativeCrashReports } from '../reports/nativeCrashReports'
import { onReturn } from '../root/onReturn'
import { lazyFeatures } from '../root/lazyFeatures'
import { isSignedIn } from '../root/presence'
import { preloadUrgentParts } from './urgentParts'
import { accessTokenNeedsRefresh, createResumeSweepGate } from './resumeSweepPolicy'
import { startServiceWorker } from './serviceWorker'

const SWEEP_EVERY_MS = 900_000
const DRAIN_EVERY_MS = 20_000
const CRASH_REPORTS_AFTER_MS = 4000

/** What goes on as long as the page lives, whatever screen is open. */
export function startBackgroundWork() {
  const auth = useAuthStore()
  const gate = createResumeSweepGate()

  /** Sends the messages that wait on the device; with `force` also those whose time hasn't come. */
  async function drainMessageOutbox(options: { force?: boolean } = {}) {
    if (!auth.user?.id) return
    try {
      const outbox = await lazyFeatures.messageOutbox()
      await outbox.processMessageOutbox(auth.user.id, options)
    } catch {
      // They stay where they are, and the next time will come.
    }
  }

  /** Somebody is back: their messages go out at once, everything else at most twice a minute. */
  async function handleAppResume() {
    if (!gate.tryEnter()) return drainMessageOutbox({ force: true })
    void runRetentionSweep()
    if (auth.user && accessTokenNeedsRefresh(auth.token)) await auth.doRefreshToken().catch(() => {})
    if (auth.user && isNativeShell()) {
      featureHooks
        .pushClient()
        .then(push => push.initializePushNotifications())
        .catch(() => {})
    }
    void drainMessageOutbox({ force: true })
    void checkStoreUpdate()
  }

  startServiceWorker()
  watch(interfaceLocale, syncNotificationLocale, { immediate: true, flush: 'sync' })

  void runRetentionSweep()
  every(SWEEP_EVERY_MS, runRetentionSweep)
  // Who it is may be known only some time after the start.
  watch(
    () => auth.user?.id,
    () => drainMessageOutbox(),
    { immediate: true },
  )
  every(DRAIN_EVERY_MS, drainMessageOutbox)
  listen(window, 'online', () => drainMessageOutbox({ force: true }))

  watch(isSignedIn, signedIn => signedIn && preloadUrgentParts(), { immediate: true })
  listen(window, 'online', preloadUrgentParts)

  onReturn(handleAppResume)
  if (isNativeShell()) {
    void import('../updates/storeUpdates').then(updates => updates.bootstrapRuStoreUpdates())
  }

  setTimeout(deliverNativeCrashReports, CRASH_REPORTS_AFTER_MS)
  listen(window, 'online', deliverNativeCrashReports)
}

/** Nothing happens while nobody looks. */
const every = (ms: number, work: () => unknown) => setInterval(() => document.hidden || work(), ms)

/** Lets nothing stay on the device longer than it may. */
async function runRetentionSweep() {
  try {
    const { sweepExpiredAnswers } = await import('@/server/device/sweepExpiredAnswers')
    await sweepExpiredAnswers()
  } catch (error) {
    logger.warn('Assistant delivery retention sweep failed', error)
  }
}

async function checkStoreUpdate() {
  if (isNativeShell()) await (await import('../updates/storeUpdates')).checkRuStoreUpdate()
}
