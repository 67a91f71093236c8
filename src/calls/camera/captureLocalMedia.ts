import { MICROPHONE_CONSTRAINTS } from '@/lib/microphone'
import { asRecord } from '@/lib/unknown'
import type { Call } from '../call'
import { applyPreferences, FRONT_CAMERA } from './localTracks'
import { tellWhyUnseen } from './mediaTrouble'
import { syncCameraOff } from './sendMediaChange'
import { watchDevices } from './watchDevices'

/** Missing, or held by another program. */
const CANT_BE_USED = ['NotFoundError', 'NotReadableError', 'AbortError']

/** Microphone and, in a video call, camera, as the person has set them. Without a camera one can still talk. */
export async function captureLocalMedia(call: Call) {
  const { state } = call
  const capture = (video: MediaTrackConstraints | false) =>
    call.during(call.capture({ audio: MICROPHONE_CONSTRAINTS, video }))

  async function captureBoth() {
    try {
      return await capture(FRONT_CAMERA)
    } catch (failure) {
      if (!CANT_BE_USED.includes(String(asRecord(failure).name))) throw failure
      const voice = await capture(false)
      state.isCameraOff = true
      tellWhyUnseen(failure)
      return voice
    }
  }
  state.localStream = await (state.callType === 'video' ? captureBoth() : capture(false))
  applyPreferences(state)
  watchDevices(call)
  syncCameraOff(call)
}
