import { mergedReload } from '@/lib/mergedReload'
import { useLatest } from '@/lib/useLatest'
import { drivesOf } from '@/requests/helping/responseSteps'
import { fetchMyResponses } from '@/requests/helping/useMyResponses'
import { resumePositions } from '@/requests/steps/ownDrive'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { keepUpToDate } from '@/shell/loading/keepUpToDate'
import type { ServedRequest } from './useServedRequest'

/**
 * Asks the service what the helper is on the way to: after a reload of the page nothing else knows it, and whoever waits
 * would no longer see them come. A cut line may have kept quiet that it is over.
 */
export function useDriveCheck({ request, isShown, stopNavigation, end }: ServedRequest) {
  const loading = useLatest()
  /** Only as the map opens: a drive that shows up later is one with another device. */
  let mayDriveHere = true

  async function check() {
    const served = request.value
    if (!served && !mayDriveHere) return
    const run = loading.start()
    const responses = await fetchMyResponses(run).catch(() => null)
    if (!responses || !run.current || request.value !== served || served?.notified_helper_arrived) return

    const drives = drivesOf(responses)
    const drive = served ? drives.find(({ id }) => id === served.id) : drives[0]
    if (drive) {
      request.value = drive
      // Also without navigation: they have yet to say that they are there.
      if (!served) isShown.value = true
      if (mayDriveHere) void resumePositions(drive.id)
    } else if (served) {
      await stopNavigation()
      end(served.id)
    }
    mayDriveHere = false
  }

  const recheck = mergedReload(check)
  keepUpToDate(recheck)
  useSocketEvents({ 'socket:connected': recheck })
  void recheck()
}
