import { logger } from '@/server/logger'
import { callKit } from '@/phone/callKit'
import type { Call } from '../call'
import type { CallType } from '../callState'
import { endCallOnService, type EndReason } from '../recovery/endCallOnService'
import { createActiveCallForegroundLifecycle } from './createActiveCallForegroundLifecycle'

const foreground = createActiveCallForegroundLifecycle({
  startService: callKit.startActiveCall,
  stopService: callKit.stopActiveCall,
  onError: failure => logger.warn('The phone still protects a call that is over:', failure),
})

/** What the person does on the phone's screen counts here, and a call that is over leaves that screen. */
export function followOnPhone(call: Call) {
  let isShown = true
  function endFromPhone(reason?: EndReason) {
    isShown = false
    call.end(reason)
  }
  const isThis = (callId?: string) => callId !== undefined && callId === call.callId

  call.whenOver(
    callKit.on('rejected', ({ callId, reason }) => {
      // Nobody has answered: the service counts it as missed, not as refused.
      if (isThis(callId)) endFromPhone(reason === 'timeout' ? undefined : 'rejected')
    }),
  )
  call.whenOver(
    callKit.on('ended', ended => {
      if (ended?.nativeTerminal && isThis(ended.callId)) endFromPhone()
    }),
  )
  call.whenOver(() => void foreground.stop())
  call.whenOver(() => {
    if (isShown && call.callId) void callKit.endCall(call.callId)
  })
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
