import { asRecord } from '@/lib/unknown'
import { isRetryableStatus } from '@/server/api/requestErrors'
import { helpRequestIdOf } from '@/server/live/events'
import { isOver } from './helpRequest'

type Reason = 'not-dispatched' | 'resolved-response' | 'authoritative-non-commit' | 'ambiguous-post-dispatch'

/** After it the service has surely changed nothing. */
const isFinalRefusal = (status: number | null) =>
  status !== null && status >= 400 && !isRetryableStatus(status)

/**
 * A route is started on the service while the position is already being sent for it. Whatever became of the request:
 * as long as the service may have the route running, the position goes on.
 */
export function classifyRouteMutationTracking({
  dispatched,
  responseResolved = false,
  error,
}: {
  dispatched: boolean
  responseResolved?: boolean
  error?: unknown
}) {
  const { status } = asRecord(asRecord(error).response)
  const isStatus = Number.isInteger(status) && Number(status) >= 100 && Number(status) < 600
  const httpStatus = isStatus ? Number(status) : null

  let reason: Reason = 'ambiguous-post-dispatch'
  if (!dispatched) reason = 'not-dispatched'
  else if (responseResolved) reason = 'resolved-response'
  else if (isFinalRefusal(httpStatus)) reason = 'authoritative-non-commit'

  const rollbackAllowed = reason === 'not-dispatched' || reason === 'authoritative-non-commit'
  const action: 'rollback' | 'retain' = rollbackAllowed ? 'rollback' : 'retain'
  return Object.freeze({ action, httpStatus, reason, retainTracking: !rollbackAllowed, rollbackAllowed })
}

/** The request as it is after its end, or as it was when the event doesn't end it. */
export function applyTerminalRequestStatus<Request extends { id?: unknown; status?: string }>(
  request: Request,
  event: unknown,
  status: string,
): Request {
  const isAbout = Boolean(request?.id) && helpRequestIdOf(event) === String(request.id)
  if (!isAbout || !isOver({ status }) || isOver(request)) return request
  const { reason } = asRecord(event)
  return {
    ...request,
    status,
    en_route: false,
    helper_location_verified: false,
    helper_location_assurance: null,
    // Nobody rates a help before its end.
    ...(status === 'completed' && { helper_marked_done: true, userHasRated: false }),
    ...(status === 'cancelled' && reason ? { cancellation_reason: reason } : {}),
  }
}
