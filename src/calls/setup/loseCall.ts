import { keyOfReason, withoutSign } from '@/chat/calls/callOutcome'
import t from '@/chat/calls/callSystemTexts'
import { withDeadline } from '@/lib/withDeadline'
import { apiService } from '@/server/api/apiService'
import { logger } from '@/server/logger'
import { useToast } from '@/shell/toasts/useToast'
import type { Call } from '../call'
import { readCallHistory } from '../contracts'
import { createInitialConnectionWatchdog } from '../recovery/createInitialConnectionWatchdog'
import type { EndReason } from '../recovery/endCallOnService'
import { tellFailure } from './callFailure'

/** Ends a call whose line or other side has gone. Who still waits to hear somebody is told that nobody comes. */
export function loseCall(call: Call, reason?: EndReason) {
  const { callStatus, isOffered } = call.state
  const isAwaited = !call.isOver && callStatus === 'connecting' && !isOffered
  call.end(reason)
  if (isAwaited) tellFailure(call)
}

/** The service tells that a call is over, but not why. Whoever still hears it ring is told why nobody answers. */
export async function hearEnd(call: Call, likely: 'rejected' | 'missed' | 'notConnected') {
  const { callStatus, callType, remoteParty } = call.state
  const rings = !call.isOver && callStatus === 'ringing'
  loseCall(call)
  if (!rings) return
  const reason = (await findReason(call.callId)) ?? likely
  // Not by a press here: the person calls from another window, or had no line for too long.
  const why = reason === 'cancelled' ? 'notConnected' : reason
  const text = withoutSign(t(`${callType}.${why}.outgoing`))
  useToast().answer('info', text, remoteParty?.full_name ?? undefined)
}

async function findReason(callId: string | null) {
  try {
    const reply = await withDeadline(4000, signal => apiService.getCallHistory(5, { signal }))
    return keyOfReason(readCallHistory(reply).find(({ id }) => id === callId)?.status)
  } catch (failure) {
    logger.warn('Why nobody has answered is unknown:', failure)
  }
}

/** From the moment when both want to talk. */
export const limitConnecting = (call: Call) =>
  createInitialConnectionWatchdog({ call, onTimeout: () => loseCall(call, 'error') })
