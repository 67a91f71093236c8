import { person } from '../accounts/people'
import type { Draft } from '../chat/messages/message'
import { find } from '../refusal'
import type { State } from '../state'
import { longestTalkSeconds, type Call } from './call'

/** A shorter call that nobody has proved to be heard counts as none. */
const shortestTalkSeconds = 3

/** Whether either side has measured sound, or picture, both ways. */
export const isHeard = (call: Call) => call.reports.some(({ mediaConnectedAt }) => mediaConnectedAt)

/** Whole seconds from the acceptance to the end. */
function secondsOf({ accepted_at, ended_at }: Call) {
  if (!accepted_at || !ended_at) return null
  const seconds = Math.floor((Date.parse(ended_at) - Date.parse(accepted_at)) / 1000)
  return Math.min(seconds, longestTalkSeconds)
}

/** What has come of a call. The reason tells why two people haven't talked. */
function outcomeOf(call: Call) {
  const outcome_status = statusOf(call)
  return {
    outcome_status,
    reason: outcome_status === 'not-connected' ? call.reason : null,
    conversation_duration_seconds: outcome_status === 'connected' ? secondsOf(call) : null,
  }
}

function statusOf(call: Call) {
  if (!call.ended_at) return 'in-progress'
  if (!call.accepted_at) return 'not-connected'
  if (isHeard(call)) return 'connected'
  return secondsOf(call)! < shortestTalkSeconds ? 'not-connected' : 'silent'
}

const statuses = { no_answer: 'missed', rejected: 'rejected', cancelled: 'cancelled', error: 'failed' }

/** A call as the history of its people lists it. */
export function callRecord(state: State, call: Call) {
  const { id, call_type, caller_id, callee_id, created_at, accepted_at, ended_at, reports } = call
  const { outcome_status, reason, conversation_duration_seconds } = outcomeOf(call)
  const running = accepted_at ? 'accepted' : 'ringing'
  const over = reason ? statuses[reason] : 'ended'
  const confirmed = reports.filter(({ mediaConnectedAt }) => mediaConnectedAt)
  return {
    id,
    call_type,
    status: ended_at ? over : running,
    outcome_status,
    caller: person(find(state.users, caller_id)),
    callee: person(find(state.users, callee_id)),
    caller_id,
    callee_id,
    started_at: created_at,
    created_at,
    accepted_at,
    ended_at,
    signaling_status: accepted_at && 'accepted',
    signaling_duration_seconds: secondsOf(call),
    media_status: confirmed.length ? 'confirmed' : 'unconfirmed',
    media_duration_seconds: outcome_status === 'connected' ? confirmed.at(-1)!.mediaDurationSeconds : null,
    conversation_duration_seconds,
    quality_stats: reports.at(-1)?.qualityStats ?? {},
    media_evidence: { reporter_count: reports.length, confirmed_reporter_count: confirmed.length },
  }
}

/** What a call that is over leaves in its chat. */
export const messageAbout = (call: Call): Draft => ({
  message_type: 'system',
  content: call.call_type === 'video' ? 'Видеозвонок' : 'Голосовой звонок',
  metadata: {
    kind: 'call',
    call_type: call.call_type,
    ...outcomeOf(call),
    caller_id: call.caller_id,
    callee_id: call.callee_id,
  },
})

/** What a notification tells of a call that nobody has answered. */
export const missedCall = (state: State, { id, caller_id, call_type, chat_id }: Call) => ({
  sender: find(state.users, caller_id),
  data: { call_id: id, caller_id, call_type, chat_id, missed: true },
})
