import { watch, type Ref } from 'vue'
import { distanceMeters } from '@/lib/distanceMeters'
import { listen } from '@/lib/listen'
import { singleFlight } from '@/lib/singleFlight'
import { useLatest } from '@/lib/useLatest'
import type { LocationFix } from '@/location/locationFix'
import { isPreciseLocation } from '@/location/locationUsagePolicy'
import { hasHelperArrived } from '@/requests/helpRequest'
import { onServiceAnswer } from '@/server/connectivity'
import { networkStatusMonitor } from '@/shell/connectivity/networkStatusMonitor'
import { NAV_CONFIG } from '../navConfig'
import type { NavigationSessionSnapshot } from '../session/navigationSessionSnapshot'
import { restoreRouteProgress } from '../session/restoreRouteProgress'
import { announceDriveEnd } from './announceDriveEnd'
import type { RestorableRoute } from './drive'
import { checkServedRequest } from './requestLink'
import { findPosition } from './startPosition'
import type { useSavedDrive } from './useSavedDrive'

interface Steps {
  fix: Ref<LocationFix | null>
  ownerId: Readonly<Ref<string | null>>
  saved: ReturnType<typeof useSavedDrive>
  /** Somebody is guided, or about to be, or says where to. */
  isBusy: () => boolean
  isRequestOver: (id: string) => boolean
  resume: (session: NavigationSessionSnapshot, candidate: RestorableRoute) => Promise<boolean>
}

/** Whoever has answered a message meanwhile may have missed a turn, and still wants to get there. */
const STILL_DRIVING_MS = 600_000
/** So near, whoever has left the way has more likely parked. */
const PARKED_METERS = 300

/** Goes on with the drive that a reload or a restart has cut off. Whatever is still missing for it may come later. */
export function useRestoredDrive({ fix, ownerId, saved, isBusy, isRequestOver, resume }: Steps) {
  const restoring = useLatest()
  /** After a restart the first positions are often rough, and a bad line loses questions without ever being offline. */
  let missing: 'position' | 'answer' | null = null

  const restore = singleFlight(async (): Promise<boolean> => {
    missing = null
    const session = !isBusy() && saved.read()
    if (!session) return false
    const { requestId } = session
    const run = restoring.start()
    const giveUp = () => {
      saved.clear()
      return false
    }
    if (requestId && isRequestOver(requestId)) return giveUp()

    const position = await findPosition(fix)
    if (!run.current) return false
    if (!position || !isPreciseLocation(position)) {
      missing = 'position'
      return false
    }
    const metersLeft = distanceMeters(position, session.destination)
    if (metersLeft <= NAV_CONFIG.arrivalDistance) return giveUp()
    const route = saved.readRoute(session)
    const progress = route && restoreRouteProgress(route, position)
    // Whoever is on the way to help still is, also by another road. Anybody else may have changed their mind by and by.
    const isStillDriving = metersLeft > PARKED_METERS && Date.now() - session.updatedAt < STILL_DRIVING_MS
    if (!route || !(progress || requestId || isStillDriving)) return false

    const { connected } = await networkStatusMonitor.getStatus()
    if (!run.current || (!connected && (requestId || !progress))) return false
    if (requestId) {
      const served = await checkServedRequest(ownerId.value!, requestId, run)
      if (!run.current) return false
      if (served === 'unknown') {
        missing = 'answer'
        return false
      }
      // Whoever still waits for a helper may get this one.
      const isAwaited = served === 'open' || (typeof served === 'object' && !hasHelperArrived(served))
      // Nobody else may have told them: it happened in a dead spot, or while the phone was put away.
      if (served === 'cancelled' || served === 'taken') void announceDriveEnd(served)
      if (!isAwaited || isRequestOver(requestId)) return giveUp()
    }
    return !isBusy() && resume(session, { route, currentStepIndex: 0, ...progress, fallbackOnly: connected })
  })

  watch(fix, now => missing === 'position' && isPreciseLocation(now) && void restore())
  listen(window, 'online', () => void restore())
  onServiceAnswer(() => missing === 'answer' && void restore())

  return { restore, end: restoring.end }
}
