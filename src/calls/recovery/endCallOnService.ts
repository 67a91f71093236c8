import { apiService } from '@/server/api/apiService'
import { statusOf } from '@/server/api/requestErrors'

export type EndReason = 'ended' | 'rejected' | 'error'

/** A call that the service no longer knows has ended as well. */
export async function endCallOnService(callId: string, reason: EndReason) {
  try {
    await apiService.endCall(callId, reason)
  } catch (failure) {
    if (statusOf(failure) !== 404) throw failure
  }
}
