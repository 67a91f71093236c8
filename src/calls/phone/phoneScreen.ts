import { watchEffect } from 'vue'
import { callKit } from '@/phone/callKit'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import type { CallType } from '../callState'
import { endCallOnService } from '../recovery/endCallOnService'
import { createActiveCallForegroundLifecycle } from './createActiveCallForegroundLifecycle'

const foreground = createActiveCallForegroundLifecycle({
  startService: callKit.startActiveCall,
  stopService: callKit.stopActiveCall,
  onError: failure => logger.warn('The phone still protects a call that is over:', failure),
})

/** What the person does on the phone's screen counts here, and a call that is over leaves that screen. */
export function followOnPhone(call: Call) {
  let isShown = true
  function endFromPhone(callId?: string) {
    if (!callId || callId !== call.callId) return
    isShown = false
    call.end()
  }
  call.whenOver(callKit.on('rejected', ({ callId }) => endFromPhone(callId)))
  call.whenOver(callKit.on('ended', ({ callId, nativeTerminal }) => nativeTerminal && endFromPhone(callId)))
  call.whenOver(() => void foreground.stop())
  call.whenOver(() => {
    if (isShown && call.callId) void callKit.endCall(call.callId)
  })
}

/** Whether the phone rings. One that refuses the call, because it has another, ends it. */
export async function isRungByPhone(call: Call) {
  const { callId, state } = call
  const { remoteParty: caller, callType } = state
  const withdraw = () => void callKit.dismissIncomingCall(callId!)
  const whileOffered = (whenOver: (undo: () => void) => void) => state.isOffered && whenOver(withdraw)
  call.run(() => watchEffect(whileOffered, { flush: 'sync' }))

  const { accepted, owner } = await callKit.reportIncomingCall({
    callId: callId!,
    callerId: caller?.id,
    callerName: caller?.full_name ?? 'Входящий звонок',
    callerAvatar: caller?.avatar_url,
    callType,
  })
  // Over already, and only now on the phone's screen.
  if (call.isOver) withdraw()
  else if (!accepted) call.end()
  return owner === 'native'
}

export async function answerOnPhone({ callId }: Call) {
  const { success, message } = await callKit.answerCall(callId!, { emitEvent: false })
  if (success !== true) throw new Error(message || 'Incoming call is no longer current')
}

/** With the call's id as soon as there is one. */
export const startForeground = (call: Call, direction: string, callType: CallType) =>
  foreground.start({ callId: call.callId ?? '', callType, direction }, call.signal)

export async function abandonNativeAcceptedCall(callId: string, isTaken: boolean) {
  await callKit.endCall(callId)
  if (isTaken) await endCallOnService(callId, 'error')
}
