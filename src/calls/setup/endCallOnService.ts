import { apiService } from '@/server/api/apiService'
import { ensureGone } from '@/server/api/requestErrors'

export type EndReason = 'ended' | 'rejected' | 'error'

/** A call that the service no longer knows has ended as well. */
export const endCallOnService = (callId: string, reason: EndReason) =>
  ensureGone(() => apiService.endCall(callId, reason))
