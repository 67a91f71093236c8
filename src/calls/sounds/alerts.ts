import { watchEffect } from 'vue'
import { isNativeShell } from '@/lib/nativeShell'
import { callKit } from '@/phone/callKit'
import { haptics } from '@/phone/haptics'
import { claimCriticalAudioSession, releaseCriticalAudioSession } from '@/server/sounds/criticalAudioSession'
import { soundService } from '@/server/sounds/soundService'
import type { Call } from '../call'
import type { CallStatus } from '../callState'

const VIBRATION = [500, 500, 500, 500]
const VIBRATE_EVERY_MS = 2200

/** From the first moment of a call to its last nothing else sounds. */
export function silenceOtherSounds(call: Call) {
  const permit = claimCriticalAudioSession(`call:${call.generation}`)
  call.whenOver(() => releaseCriticalAudioSession(permit))
}

/** Begins whenever the call comes to this status, and is undone when it leaves it or ends. */
function during(call: Call, status: CallStatus, begin: () => () => void) {
  const follow = (whenOver: (undo: () => void) => void) => {
    if (call.state.callStatus === status) whenOver(begin())
  }
  call.run(() => watchEffect(follow, { flush: 'sync' }))
}

function ring() {
  soundService.playRingtone('incoming')
  const vibrate = () => void haptics.vibratePattern(VIBRATION)
  const vibrating = setInterval(vibrate, VIBRATE_EVERY_MS)
  vibrate()
  return () => {
    soundService.stopRingtone()
    clearInterval(vibrating)
    void haptics.cancel()
  }
}

/** Whether the phone rings. One that refuses the call, because it has another, ends it. */
async function isRungByPhone(call: Call) {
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

/** Rings for as long as the call is offered, here or on the phone's own screen for calls. */
export async function startIncomingAlert(call: Call) {
  const isRung = isNativeShell() && (await isRungByPhone(call))
  if (!isRung && !call.isOver) during(call, 'idle', ring)
}

/** The tone for who waits, for as long as it rings at the other end. */
export function startRingback(call: Call) {
  during(call, 'ringing', () => {
    soundService.playRingtone('outgoing')
    return soundService.stopRingtone
  })
}
