import { watch } from 'vue'
import { isPhoneBrowser } from '@/lib/isPhoneBrowser'
import { listen } from '@/lib/listen'
import { MICROPHONE_CONSTRAINTS } from '@/lib/microphone'
import { singleFlight } from '@/lib/singleFlight'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import { replaceLocalTrack, sendTrack } from './localTracks'
import { tellCameraLost, tellOtherMicrophone } from './mediaTrouble'

export async function listCameras() {
  const devices = await navigator.mediaDevices.enumerateDevices()
  return devices.filter(({ kind }) => kind === 'videoinput')
}

/** The call goes on without a picture: nobody is seen by a camera that they haven't turned on. */
export function loseCamera({ state }: Call) {
  replaceLocalTrack(state, 'video')
  if (!state.isCameraOff) tellCameraLost()
  state.isCameraOff = true
}

/** A microphone or camera may be unplugged during the call, and another one plugged in. */
export function watchDevices(call: Call) {
  const { state } = call

  /** Silence harms the talk, so any other microphone takes over by itself. */
  const replaceMicrophone = singleFlight(async () => {
    try {
      const [track] = (await call.during(call.capture({ audio: MICROPHONE_CONSTRAINTS }))).getAudioTracks()
      track!.enabled = !state.isMuted
      await call.during(sendTrack(call, track!))
      replaceLocalTrack(state, 'audio', track)
      if (!state.isMicrophoneLost) tellOtherMicrophone()
      state.isMicrophoneLost = false
    } catch (failure) {
      if (call.isOver) return
      logger.warn('No microphone is left for the call:', failure)
      state.isMicrophoneLost = true
    }
  })

  async function countCameras() {
    // Phones have two, also where they don’t list them.
    state.hasMultipleCameras = isPhoneBrowser() || (await listCameras().catch(() => [])).length > 1
  }

  call.run(() => {
    watch(
      () => state.localStream,
      stream => {
        // Only the device ends a track like this; whoever stops one hears nothing.
        for (const track of stream?.getTracks() ?? [])
          track.onended = () => void (track.kind === 'audio' ? replaceMicrophone() : loseCamera(call))
        void countCameras()
      },
      { immediate: true },
    )
    listen(navigator.mediaDevices, 'devicechange', () => {
      void countCameras()
      if (state.isMicrophoneLost) void replaceMicrophone()
    })
  })
}
