import { logger } from '@/server/logger'
import type { Call } from '../call'
import type { CallState } from '../callState'
import { runCallControlLane } from '../setup/runCallControlLane'
import { applyPreferences, cameraTrack } from './localTracks'
import { tellWhyUnseen } from './mediaTrouble'
import { sendMediaChange } from './sendMediaChange'
import { startCamera } from './startCamera'

export function toggleMute({ state }: Call): boolean {
  state.isMuted = !state.isMuted
  applyPreferences(state)
  return true
}

function turnCamera({ state }: Call, isOn: boolean) {
  state.isCameraOff = !isOn
  applyPreferences(state)
}

/** Nobody can agree on a further picture before the other has answered. */
export const canToggleVideo = (state: CallState) => state.hasConnected || cameraTrack(state) !== undefined

/** Turns the camera off and on; in a call by voice it makes one by video of it. */
export async function toggleVideo(call: Call): Promise<boolean> {
  const { state } = call
  if (state.isCameraStarting || !canToggleVideo(state)) return false
  return runCallControlLane(call, 'video', async () => {
    if (!cameraTrack(state)) return startCamera(call)
    // Off is off, whether or not the other person can be told at once. Before the talk nobody has to be.
    turnCamera(call, state.isCameraOff)
    if (state.isCameraOff || !state.hasConnected) return true
    try {
      await sendMediaChange(call, 'video_enabled', { requireAck: true })
      return true
    } catch (failure) {
      if (call.isOver) return false
      logger.warn('The camera could not be turned on:', failure)
      turnCamera(call, false)
      tellWhyUnseen(failure)
      return false
    }
  })
}
