import { apiService } from '@/server/api/apiService'
import { readActiveCalls } from './contracts'

/** What has become of a call, known here or not. */
type Outcome = 'accepted' | 'ended'

const MOST = 32
const outcomes = new Map<string, Outcome>()

/**
 * Notes that a call was accepted or is over, so that it doesn't ring any more. That news may come before the call
 * itself: before the reply that creates it, a push message, or the code that shows it.
 */
export function recordCallOutcome(callId: string, outcome: Outcome) {
  outcomes.delete(callId)
  outcomes.set(callId, outcome)
  if (outcomes.size > MOST) outcomes.delete(outcomes.keys().next().value!)
}

/** Lets a call that couldn't be answered here ring again: the caller still waits. */
export const clearCallOutcome = (callId: string) => outcomes.delete(callId)

/** Undefined while the call may ring. */
export const callOutcomeOf = (callId: string) => outcomes.get(callId)

/** Null when the service doesn't know the call any more, and nobody can talk in it. */
export async function fetchCallStatus(callId: string | null, signal?: AbortSignal) {
  const calls = readActiveCalls(await apiService.getActiveCalls({ signal }))
  return calls.find(call => call.callId === callId)?.status ?? null
}
