import { watchEffect } from 'vue'
import { haptics } from '@/phone/haptics'
import { logger } from '@/server/logger'
import { claimCriticalAudioSession, releaseCriticalAudioSession } from '@/server/sounds/criticalAudioSession'
import { soundService } from '@/server/sounds/soundService'
import { closeSystemNotifications } from '@/shell/back/closeSystemNotifications'
import { isIncomingCallPush } from '@/shell/back/pushTarget'
import type { Call } from '../call'
import type { CallStatus } from '../callState'
import { withPhoneScreen } from '../phone/withPhoneScreen'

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
    takeBackNotice().catch(logger.debug)
  }
}

/** A browser may have been told of the call by a push message as well, whose notice stays until somebody presses it. */
async function takeBackNotice() {
  await closeSystemNotifications(await navigator.serviceWorker?.getRegistration(), isIncomingCallPush)
}

/** Rings for as long as the call is offered, here or on the phone's own screen for calls. */
export async function startIncomingAlert(call: Call) {
  const isRungByPhone = await withPhoneScreen(screen => screen.ring(call))
  if (!isRungByPhone && !call.isOver) during(call, 'idle', ring)
}

/** The tone for who waits, for as long as it rings at the other end. */
export function startRingback(call: Call) {
  during(call, 'ringing', () => {
    soundService.playRingtone('outgoing')
    return soundService.stopRingtone
  })
}
