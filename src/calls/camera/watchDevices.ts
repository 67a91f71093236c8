import { watch } from 'vue'
import { isPhoneBrowser } from '@/lib/isPhoneBrowser'
import { listen } from '@/lib/listen'
import { MICROPHONE_CONSTRAINTS } from '@/lib/microphone'
import { pause } from '@/lib/pause'
import { singleFlight } from '@/lib/singleFlight'
import { asRecord } from '@/lib/unknown'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import { replaceLocalTrack, sendTrack } from './localTracks'
import { tellCameraLost, tellOtherMicrophone } from './mediaTrouble'

const NEXT_TRY_MS = 2000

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

  /**
   * Silence harms the talk, so any other microphone takes over by itself. After a headset, or a telephone call, it may
   * need a moment.
   */
  const replaceMicrophone = singleFlight(async () => {
    while (!call.isOver && !(await takeMicrophone())) await pause(NEXT_TRY_MS, call.signal)
  })

  /** Whether to leave it at that. */
  async function takeMicrophone() {
    try {
      const [track] = (await call.during(call.capture({ audio: MICROPHONE_CONSTRAINTS }))).getAudioTracks()
      // One that only begins late would else be taken anew as soon as it sounds, and so on without end.
      if (track!.muted) await pause(NEXT_TRY_MS, call.signal)
      track!.enabled = !state.isMuted
      await call.during(sendTrack(call, track!))
      replaceLocalTrack(state, 'audio', track)
      if (!state.isMicrophoneLost) tellOtherMicrophone()
      state.isMicrophoneLost = track!.muted
      return true
    } catch (failure) {
      if (call.isOver) return false
      if (!state.isMicrophoneLost) logger.warn('No microphone is left for the call:', failure)
      state.isMicrophoneLost = true
      // Each further try would ask the person again.
      return asRecord(failure).name === 'NotAllowedError'
    }
  }
  function takeLostMicrophone() {
    if (state.isMicrophoneLost) void replaceMicrophone()
  }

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
        // A telephone call takes it away, and an iPhone's stays silent afterwards.
        for (const track of stream?.getAudioTracks() ?? []) {
          track.onmute = () => (state.isMicrophoneLost ||= state.localStream === stream)
          track.onunmute = takeLostMicrophone
          // As from the start, where somebody answers during a telephone call.
          state.isMicrophoneLost ||= track.muted
        }
        void countCameras()
      },
      { immediate: true },
    )
    listen(navigator.mediaDevices, 'devicechange', () => {
      void countCameras()
      takeLostMicrophone()
    })
    // A headset's button silences it as a telephone call does: only a press here tells that somebody wants to be heard.
    watch(
      () => state.isMuted,
      isMuted => isMuted || takeLostMicrophone(),
    )
  })
}
