import { pause } from '@/lib/pause'
import { singleFlight } from '@/lib/singleFlight'
import { logger } from '@/server/logger'
import { pendingScreen } from '../recovery/pendingScreen'
import { isSignedIn } from '../root/presence'
import { urgentParts } from '../routes'

const LOOK_AGAIN_MS = 1000

/** What people wait for comes first. */
const isLineBusy = () => pendingScreen.value || document.querySelector('[aria-busy="true"]')

const wantsToSave = () => (navigator as { connection?: { saveData?: boolean } }).connection?.saveData

/**
 * Brings to the device, one after the other, what must open in a dead spot. Whatever gets lost comes the next time,
 * and what is there already costs nothing.
 */
export const preloadUrgentParts = singleFlight(async () => {
  if (wantsToSave()) return
  for (const load of urgentParts) {
    do await pause(LOOK_AGAIN_MS)
    while (isLineBusy())
    if (isSignedIn.value) await load().catch(logger.debug)
  }
})
