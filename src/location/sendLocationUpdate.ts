import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { isCancellationError, statusOf } from '@/server/api/requestErrors'
import { noRetry } from '@/server/api/requestOptions'
import { wsService } from '@/server/live/wsService'
import type { LocationUpdate } from '@/server/locationUpdate'

/** The service could not be reached or has failed; it has not refused the position. */
export function isServerOrTransportError(error: unknown): boolean {
  const status = statusOf(error)
  return !status || status >= 500
}

interface Sending {
  payload: LocationUpdate
  /** Which failures of the request the live connection may make up for. */
  shouldFallback?: (error: unknown) => boolean
}

/** Sends a position of live tracking, over the live connection when the ordinary way fails. */
export async function sendLocationUpdate({ payload, shouldFallback = () => true }: Sending) {
  try {
    // A newer position follows soon: better than sending this one again.
    const response = accepted(await apiService.client.post('/location/update', payload, noRetry))
    return { apiSuccess: true, wsFallbackAttempted: false, wsFallbackSucceeded: false, response }
  } catch (apiError) {
    // After a change of sign-in the live connection is somebody else's.
    if (isCancellationError(apiError) || !shouldFallback(apiError)) throw apiError

    const fallback = { apiSuccess: false, wsFallbackAttempted: true, apiError }
    try {
      if (!wsService.socket?.connected) throw new Error('Location WebSocket fallback is not connected')
      await wsService.emitWithAck('location:update', payload, { timeoutMs: 5000 })
      return { ...fallback, wsFallbackSucceeded: true }
    } catch (wsError) {
      return { ...fallback, wsFallbackSucceeded: false, wsError }
    }
  }
}
