import { watch } from 'vue'
import { hasCode } from '@/lib/codedError'
import { createSerialQueue } from '@/lib/createSerialQueue'
import { listen } from '@/lib/listen'
import { phoneAnswer } from '@/lib/phoneAnswer'
import { useNow } from '@/lib/useNow'
import { logger } from '@/server/logger'
import { CRITICAL_SESSION_EVENT } from '@/server/sounds/criticalAudioSession'
import { isBusy, isTyping } from '../recovery/typing'
import { isNavigating } from '../root/presence'
import { updater } from './otaUpdater'

const OTA_STARTUP_DELAY_MS = 120_000
const OTA_STARTUP_GUARD_MS = 30_000
const OTA_CRITICAL_SESSION_DELAY_MS = 6 * 60 * 60_000
const LOOK_EVERY_MS = 1000

let isStarting = true
const inOrder = createSerialQueue()

/** Whether a new release would tear somebody from a call, from the road or from what they write. */
export const shouldDeferUpdate = () => isBusy() || isNavigating.value

/**
 * The phone switches to a queued bundle when it sees fit, such as in the background. From now on it doesn't do so
 * during a call or a drive, while somebody types, or right after the start.
 */
export function delayBundleSwitchWhileBusy() {
  listen(window, CRITICAL_SESSION_EVENT, delaySwitch)
  // Not all that people write tells of itself, and once the page is out of sight it is too late to ask.
  const now = useNow(LOOK_EVERY_MS)
  watch(() => now.value > 0 && (isTyping() || isNavigating.value), delaySwitch)
  void delaySwitch()
  setTimeout(() => {
    isStarting = false
    void delaySwitch()
  }, OTA_STARTUP_GUARD_MS)
}

export const allowBundleSwitch = () => changeDelay(() => updater.cancelDelay())

const delaySwitch = () =>
  changeDelay(() => {
    const delay = shouldDeferUpdate() ? OTA_CRITICAL_SESSION_DELAY_MS : isStarting && OTA_STARTUP_DELAY_MS
    if (!delay) return updater.cancelDelay()
    const value = new Date(Date.now() + delay).toISOString()
    return updater.setMultiDelay({ delayConditions: [{ kind: 'date', value }] })
  })

const changeDelay = (change: () => Promise<unknown>) =>
  inOrder(() => phoneAnswer(change)).catch(error => {
    // Older phones can't put it off.
    if (!hasCode(error, 'UNIMPLEMENTED')) logger.warn('OTA delay guard failed:', (error as Error).message)
  })
