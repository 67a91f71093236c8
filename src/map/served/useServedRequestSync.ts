import { shallowRef, watch } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { useLatest } from '@/lib/useLatest'
import { useNavigatorStore } from '@/navigation/session/navigatorStore'
import { fetchHelpedRequests } from '@/requests/fetchHelpedRequests'
import type { HelpRequest } from '@/requests/helpRequest'
import { isDriving, nextStep } from '@/requests/steps/nextStep'
import { isDrivenElsewhere, resumePositions } from '@/requests/steps/ownDrive'
import { createRequestEndHandlers, helpRequestIdOf } from '@/server/live/events'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { keepUpToDate } from '@/shell/loading/keepUpToDate'
import type { ServedRequestState } from './useServedRequest'

/**
 * Asks the service whom the helper helps, and to whom they are on the way: after a reload of the page nothing else knows
 * it, and whoever waits would no longer see them come. A cut line may have kept quiet that it is over.
 */
export function useServedRequestSync({ request, isShown, stopNavigation, end }: ServedRequestState) {
  const loading = useLatest()
  /** Only as the map opens: a drive that shows up later is one with another device. */
  let mayDriveHere = true
  /** From the acceptance until the help is over. */
  const helped = shallowRef<readonly HelpRequest[]>(request.value ? [request.value] : [])

  const navigator = useNavigatorStore()
  // Of several the one counts to whom the way leads: the arrival is told to nobody else.
  watch([helped, () => navigator.drive?.requestId], ([all, id]) => {
    const guidedTo = id !== request.value?.id && all.find(help => help.id === id)
    if (guidedTo) request.value = isDriving(guidedTo) ? guidedTo : null
  })

  async function check() {
    const served = request.value
    const run = loading.start()
    const newest = await fetchHelpedRequests(run).catch(() => null)
    if (!newest || !run.current) return
    helped.value = newest
    if (request.value !== served || served?.notified_helper_arrived || !(served || mayDriveHere)) return

    // Whoever asks to be guided there again means it, however long ago they first set out.
    const found = served
      ? newest.find(help => help.id === served.id && nextStep(help) === 'arrived')
      : newest.find(isDriving)
    if (found) {
      request.value = found
      // Also without navigation: they have yet to say that they are there.
      if (!served) isShown.value = true
      // Whoever wants to be guided has this device in the car.
      if (mayDriveHere && (served || !isDrivenElsewhere(found))) void resumePositions(found.id)
    } else if (served) {
      await stopNavigation()
      end(served.id)
    }
    mayDriveHere = false
  }

  const recheck = mergedReload(check)
  keepUpToDate(recheck)
  function hearEnd(event: unknown) {
    const over = helpRequestIdOf(event)
    helped.value = helped.value.filter(({ id }) => id !== over)
  }
  useSocketEvents({
    response_accepted: recheck,
    response_rejected: recheck,
    'helper:arrived_self': recheck,
    ...createRequestEndHandlers(hearEnd),
    'socket:connected': recheck,
  })
  void recheck()
  return helped
}
