import type { Service } from '../service'
import { isRinging, type Call, type Reason } from './call'

/** Ends a call. It ends once: whoever comes later finds it over. */
export function endCall({ live }: Service, call: Call, reason: Reason) {
  if (call.ended_at) return
  Object.assign(call, { ended_at: new Date().toISOString(), reason })
  const isOverdue = reason === 'no_answer'
  live.toMany([call.caller_id, call.callee_id], isOverdue ? 'call:timeout' : 'call:ended', {
    callId: call.id,
  })
}

/** Lets a call ring until its time is over. */
export function ring(service: Service, call: Call) {
  const stop = () => {
    // After a reset nobody knows it any more.
    if (service.state.calls.has(call.id) && isRinging(call)) endCall(service, call, 'no_answer')
  }
  setTimeout(stop, Date.parse(call.expires_at) - Date.now()).unref()
}
