import { withoutSign } from '@/chat/calls/callOutcome'
import t from '@/chat/calls/callSystemTexts'
import { useToast } from '@/shell/toasts/useToast'
import type { Call } from '../call'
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

/** The service tells that a call is over. Whoever still hears it ring is told `why` nobody answers. */
export function hearEnd(call: Call, why: 'rejected' | 'missed' | 'notConnected') {
  const { callStatus, callType, remoteParty } = call.state
  const rings = !call.isOver && callStatus === 'ringing'
  loseCall(call)
  if (!rings) return
  const text = withoutSign(t(`${callType}.${why}.outgoing`))
  useToast().answer('info', text, remoteParty?.full_name ?? undefined)
}

/** From the moment when both want to talk. */
export const limitConnecting = (call: Call) =>
  createInitialConnectionWatchdog({ call, onTimeout: () => loseCall(call, 'error') })
