import type { DirectChat } from '../chat/chat'
import { ago, idOf, type PersonKey } from '../demo'
import type { State } from '../state'
import { newCall, type Call } from './call'

export interface Talk {
  call_type: Call['call_type']
  /** How long it was; without it nobody has answered. */
  seconds?: number
  /** Whether they could hear each other. */
  isHeard?: boolean
}

const goodLine = {
  audioPacketsLost: 21,
  audioPacketsSent: 9570,
  audioPacketsReceived: 9544,
  videoPacketsLost: 64,
  videoPacketsSent: 18_210,
  videoPacketsReceived: 17_930,
  audioJitter: 0.004,
  videoJitter: 0.009,
  roundTripTime: 0.048,
  samples: 38,
}

/** A call that ended so many minutes ago. */
export function plantCall(
  state: State,
  [from, to]: [PersonKey, PersonKey],
  minutesAgo: number,
  { call_type, seconds = 0, isHeard }: Talk,
  chat?: DirectChat,
): Call {
  const { callRingSeconds } = state.config
  const ended_at = ago(minutesAgo)
  const acceptedAt = Date.parse(ended_at) - seconds * 1000
  const place = { chat_id: chat?.id ?? null, help_request_id: chat?.help_request_id ?? null }
  const call = newCall(
    { call_type, caller_id: idOf(from), callee_id: idOf(to), ...place },
    callRingSeconds,
    acceptedAt - (seconds ? 6 : callRingSeconds) * 1000,
  )
  const accepted_at = new Date(acceptedAt).toISOString()
  Object.assign(call, { ended_at, isTold: true, ...(seconds ? { accepted_at } : { reason: 'no_answer' }) })
  if (isHeard) {
    const measured = { qualityStats: goodLine, mediaConnectedAt: accepted_at, mediaDurationSeconds: seconds }
    call.reports = [from, to].map(key => ({ user_id: idOf(key), ...measured }))
  }
  state.calls.set(call.id, call)
  return call
}
