import { isNativeShell } from '@/lib/nativeShell'
import type { Call } from '../call'

/** Only phones have all that, so browsers never load it. */
const load = () => import('./phoneScreen')

/** The phone's own screen goes with the call, whichever of both ends it. */
export async function followOnPhone(call: Call) {
  if (isNativeShell()) (await load()).followOnPhone(call)
}

/** Nothing else needs to ring then. A phone that refuses the call, because it has another, ends it. */
export const isRungByPhone = async (call: Call) => isNativeShell() && (await load()).isRungByPhone(call)

/** The phone stops ringing. Rejects where it knows better, such as that the call is over. */
export async function answerOnPhone(call: Call) {
  if (isNativeShell()) await (await load()).answerOnPhone(call)
}

/**
 * Keeps the phone from suspending the application during the call. Rejects where the phone refuses, such as a picture
 * that is to come.
 */
export async function startActiveCallForeground(
  call: Call,
  direction: 'outgoing' | 'incoming' | 'active',
  callType = call.state.callType,
) {
  if (isNativeShell()) await (await load()).startForeground(call, direction, callType)
}

/** The person has answered there a call that can't be taken here. Nobody may wait in it. */
export async function abandonOnPhone(callId: string, isTaken: boolean) {
  if (isNativeShell()) await (await load()).abandonNativeAcceptedCall(callId, isTaken)
  return false
}
