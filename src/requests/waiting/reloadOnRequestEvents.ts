import { createRequestEndHandlers, helpRequestIdOf } from '@/server/live/events'
import { reloadOnNotification } from '@/server/live/reloadOnNotification'
import { useSocketEvents } from '@/server/live/useSocketEvents'

/** Renews a list of the person's own requests with all that happens to them. */
export function reloadOnRequestEvents({
  find,
  reload,
}: {
  find: (id: unknown) => unknown
  reload: () => unknown
}) {
  /** Everybody hears it of every request; the author may have chosen a helper on another device. */
  const reloadOwn = (event: unknown) => void (find(helpRequestIdOf(event)) && reload())
  useSocketEvents({
    new_response: reload,
    'response:cancelled': reload,
    response_accepted: reload,
    response_rejected: reload,
    'helper:en_route': reload,
    'helper:arrived': reload,
    'helpRequest:helperMarkedDone': reload,
    'helpRequest:statusChanged': reloadOwn,
    'helpRequest:removed': reloadOwn,
    ...createRequestEndHandlers(reload),
  })
  reloadOnNotification(['helper_noshow'], reload)
}
