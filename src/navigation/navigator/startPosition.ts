import { watch, type Ref } from 'vue'
import type { Run } from '@/lib/useLatest'
import { mayKnowMore } from '@/location/locationAccess'
import type { LocationFix } from '@/location/locationFix'
import {
  isDisplayableLocation,
  isNativeLocationRuntime,
  isPreciseOrRadioApproximateLocation,
  isRadioApproximateDisplayable,
  isServerUsableLocation,
} from '@/location/locationUsagePolicy'
import { smartGeolocation } from '@/location/smartGeolocation'
import { logger } from '@/server/logger'
import { useToast } from '@/shell/toasts/useToast'
import t from './navigatorTexts'

type Fix = LocationFix | null

/** Nobody notices less. */
const TOLD_MS = 1000
const ASK_MS = 5000
const WAIT_MS = 20_000
const BROWSER_WAIT_MS = 10_000

const isOfUse = (fix: Fix) => isRadioApproximateDisplayable(fix) || isServerUsableLocation(fix)

/** The best position there is; asks the device only when none is known that still holds. */
export async function findPosition(known: Ref<Fix>): Promise<Fix> {
  if (isOfUse(known.value)) return known.value
  const questions = [
    () => smartGeolocation.getCurrentPosition({ highAccuracy: true, timeout: ASK_MS }),
    () => smartGeolocation.getLocation({ allowCoarseFallback: false }),
  ]
  for (const ask of questions) {
    try {
      const fix = await ask()
      if (isServerUsableLocation(fix)) return fix
    } catch (error) {
      logger.warn('[Navigator] No position from the device', error)
    }
  }
  // A browser's old position still tells that there is one.
  if (known.value && !isNativeLocationRuntime()) return known.value
  const last = smartGeolocation.getLastPosition()
  return isServerUsableLocation(last) ? last : null
}

/** So exact gets a phone within seconds that has just begun to listen. Its browser isn't asked for as much. */
const isExact = (fix: Fix) =>
  isNativeLocationRuntime() ? isPreciseOrRadioApproximateLocation(fix) : isDisplayableLocation(fix)

/** The first such position that comes in time. Nobody else follows visitors before they are guided. */
function waitForExact(known: Ref<Fix>, { signal }: Run) {
  const isNative = isNativeLocationRuntime()
  if (signal.aborted || !(isNative || mayKnowMore())) return null
  if (isExact(known.value)) return known.value
  return new Promise<Fix>(resolve => {
    const settle = (found: Fix) => {
      resolve(found)
      clearTimeout(timer)
      stop()
      void listening.then(end => end())
    }
    const hear = (fix: Fix) => isExact(fix) && settle(fix)
    const timer = setTimeout(settle, isNative ? WAIT_MS : BROWSER_WAIT_MS, null)
    const stop = watch(known, hear)
    const listening = smartGeolocation.subscribeRealtime(hear).catch(() => () => {})
    signal.addEventListener('abort', () => settle(null), { once: true })
  })
}

/** Where a route can begin; null when nobody knows where the person is. */
export async function findStartPosition(known: Ref<Fix>, run: Run): Promise<Fix> {
  const telling = setTimeout(() => run.current && useToast().info(t('waitingForLocation')), TOLD_MS)
  try {
    const found = await findPosition(known)
    return isExact(found) ? found : ((await waitForExact(known, run)) ?? found)
  } finally {
    clearTimeout(telling)
  }
}
