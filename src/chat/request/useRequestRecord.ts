import { shallowRef } from 'vue'
import { mergedReload } from '@/lib/mergedReload'
import { useLatest } from '@/lib/useLatest'
import { isOver } from '@/requests/helpRequest'
import { useRatingStatusCheck } from '@/requests/rating/useRatingStatusCheck'
import { applyTerminalRequestStatus } from '@/requests/requestTracking'
import { apiService } from '@/server/api/apiService'
import { readReplyContent } from '@/server/api/replies'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { helpRequestIdOf } from '@/server/live/events'
import { reloadOnNotification } from '@/server/live/reloadOnNotification'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import { keepUpToDate, tellOtherWindows } from '@/shell/loading/keepUpToDate'
import { applyRoadsideRealtimeUpdate, mergeRoadsideRequest } from './roadsideRecord'
import { readRoadsideRequest, type RoadsideRequest } from './roadsideRequest'

/** The help request of a chat as it stands now: from the records of the chat, own steps and live events. */
export function useRequestRecord() {
  const request = shallowRef<RoadsideRequest | null>(null)
  const loading = useLatest()
  const checkRating = useRatingStatusCheck((id, status) => {
    const { value } = request
    // Who has rated meanwhile has rated for good.
    if (status && value?.id === id) {
      request.value = { ...value, userHasRated: value.userHasRated || status.currentUserHasRated }
    }
  })

  function learn(record: unknown) {
    const fresh = readRoadsideRequest(record)
    if (!fresh) return
    // A record that the device has kept may not know that the person has rated since.
    request.value = mergeRoadsideRequest(request.value, { ...fresh, userHasRated: undefined })
    const { value: known } = request
    if (known?.status === 'completed' && !known.userHasRated) checkRating(known.id)
  }

  let named: string | undefined
  const reload = mergedReload(async () => {
    const id = request.value?.id ?? named
    if (!id) return
    try {
      learn(readReplyContent(await apiService.getHelpRequest(id, loading.start())))
    } catch (error) {
      if (statusOf(error) === 404) learn({ ...request.value, id, status: 'cancelled' })
      else if (!isCancellationError(error)) logger.warn('The request of a chat could not be loaded', error)
    }
  })
  /** A chat that names its request but tells nothing of it: the request may have been deleted. */
  async function lookFor(id: string) {
    named = id
    if (!request.value || !isOver(request.value)) await reload()
  }

  // Without a live connection, the newest messages bring the request with them.
  keepUpToDate(reload, { ask: () => {} })

  const find = (id: unknown) => (request.value && request.value.id === id ? request.value : undefined)
  function update(id: unknown, change: (request: RoadsideRequest) => void) {
    const known = find(id)
    if (!known) return
    const changed = { ...known }
    change(changed)
    request.value = changed
    tellOtherWindows()
  }

  const about =
    (change: (request: RoadsideRequest, event: unknown) => RoadsideRequest) => (event: unknown) => {
      const known = find(helpRequestIdOf(event))
      if (known) request.value = change(known, event)
    }
  const setOut = about((known, event) => {
    // Where the clocks differ, the event seems to come from the future.
    void reload()
    return applyRoadsideRealtimeUpdate(known, event, { kind: 'en_route' })
  })
  const arrive = about(known => ({ ...known, notified_helper_arrived: true }))
  const end = (status: string) => about((known, event) => applyTerminalRequestStatus(known, event, status))
  const cancel = about((known, event) => {
    // Not every event tells why.
    void reload()
    return applyTerminalRequestStatus(known, event, 'cancelled')
  })
  useSocketEvents({
    'helper:en_route': setOut,
    'helper:location_update': about((known, event) => applyRoadsideRealtimeUpdate(known, event)),
    'helper:arrived': arrive,
    'helper:arrived_self': arrive,
    'helpRequest:helperMarkedDone': about(known => ({ ...known, helper_marked_done: true })),
    'helpRequest:completed': end('completed'),
    'helpRequest:cancelled': cancel,
    'helpRequest:expired': end('expired'),
  })
  reloadOnNotification(['helper_noshow'], reload)

  return { request, learn, reload, lookFor, find, update }
}
