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

/** From the moment when both want to talk. */
export const limitConnecting = (call: Call) =>
  createInitialConnectionWatchdog({ call, onTimeout: () => loseCall(call, 'error') })
