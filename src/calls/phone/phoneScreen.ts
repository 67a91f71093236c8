import { watchEffect } from 'vue'
import { callKit } from '@/phone/callKit'
import type { ActiveCall } from '@/phone/callScreen'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import { endCallOnService, type EndReason } from '../setup/endCallOnService'
import callTexts from '../screen/texts'
import { createActiveCallForegroundLifecycle } from './createActiveCallForegroundLifecycle'

const foreground = createActiveCallForegroundLifecycle({
  startService: callKit.startActiveCall,
  stopService: callKit.stopActiveCall,
  onError: failure => logger.warn('The phone still protects a call that is over:', failure),
})

/** The phone has ended or refused them by itself. */
const gone = new WeakSet<Call>()
function endFromPhone(call: Call, reason?: EndReason) {
  gone.add(call)
  call.end(reason)
}

/** The other person must not be left in it. While a call still rings here, it may have been answered on another device. */
const hangUpFromPhone = (call: Call) =>
  endFromPhone(call, call.state.callStatus === 'idle' ? undefined : 'ended')

/** What the person does on the phone's screen counts here, and a call that is over leaves that screen. */
export function follow(call: Call) {
  const isThis = (callId?: string) => Boolean(callId) && callId === call.callId
  call.whenOver(callKit.on('rejected', ({ callId }) => isThis(callId) && endFromPhone(call)))
  call.whenOver(
    callKit.on(
      'ended',
      ({ callId, nativeTerminal }) => nativeTerminal && isThis(callId) && hangUpFromPhone(call),
    ),
  )
  call.whenOver(() => {
    void foreground.stop()
    if (call.callId && !gone.has(call)) void callKit.endCall(call.callId)
  })
}

/** Whether the phone rings, so that nothing else needs to. One that refuses the call, because it has another, ends it. */
export async function ring(call: Call) {
  const { callId, state } = call
  const { remoteParty: caller, callType } = state
  const withdraw = () => void callKit.dismissIncomingCall(callId!)
  const whileOffered = (whenOver: (undo: () => void) => void) => state.isOffered && whenOver(withdraw)
  const onceAnswered = () => state.callStatus !== 'idle' && callKit.giveTimeToAnswer(callId!)
  call.run(() => watchEffect(whileOffered, { flush: 'sync' }))

  const { accepted, owner } = await callKit.reportIncomingCall({
    callId: callId!,
    callerId: caller?.id,
    callerName: caller?.full_name || callTexts('incoming'),
    callerAvatar: caller?.avatar_url,
    callType,
  })
  // Over already, and only now on the phone's screen.
  if (call.isOver) withdraw()
  else if (!accepted) endFromPhone(call)
  else call.run(() => watchEffect(onceAnswered, { flush: 'sync' }))
  return owner === 'native'
}

/** The phone stops ringing. Rejects where it knows better, such as that the call is over. */
export async function answer({ callId }: Call) {
  const { success, message } = await callKit.answerCall(callId!, { emitEvent: false })
  if (success !== true) throw new Error(message || 'Incoming call is no longer current')
}

/**
 * Keeps the phone from suspending the application during the call. Call it again when the call's id or type changes.
 * Rejects where the phone refuses.
 */
export const keepAppRunning = (
  call: Call,
  direction: ActiveCall['direction'],
  callType = call.state.callType,
) => foreground.start({ callId: call.callId ?? '', callType, direction }, call.signal)

/**
 * Ends a call that was answered on the phone's own screen but can't be taken by the page. With `isTaken` the service is
 * told too, or the other person would wait in the call.
 */
export async function endCallOnPhone(callId: string, isTaken: boolean) {
  await callKit.endCall(callId)
  if (isTaken) await endCallOnService(callId, 'error')
}
