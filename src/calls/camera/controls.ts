import { logger } from '@/server/logger'
import type { Call } from '../call'
import type { CallState } from '../callState'
import { withPhoneScreen } from '../phone/withPhoneScreen'
import { runCallControlLane } from '../setup/runCallControlLane'
import {
  applyPreferences,
  cameraTrack,
  FRONT_CAMERA,
  isBackCamera,
  openCamera,
  replaceLocalTrack,
  sendTrack,
} from './localTracks'
import { tellWhyUnseen } from './mediaTrouble'
import { sendCameraOff, sendMediaChange } from './sendMediaChange'

export function toggleMute({ state }: Call): boolean {
  state.isMuted = !state.isMuted
  applyPreferences(state)
  return true
}

/** Sends this picture and waits until the other side takes it. What fails leaves the line as it was. */
async function addPicture(call: Call, track: MediaStreamTrack) {
  const undo = await call.during(sendTrack(call, track))
  try {
    if (!(await call.during(call.connection.negotiate({ key: 'local-media-change' }))))
      throw new Error('Video renegotiation did not complete')
    await sendMediaChange(call, 'video_enabled', { requireAck: true, isBackCamera: isBackCamera(track) })
  } catch (failure) {
    if (!call.isOver) {
      void sendCameraOff(call)
      await undo()
    }
    throw failure
  }
}

/** Adds the own picture to the call, which is one by video from then on. Whoever can't be seen goes on talking. */
async function startCamera(call: Call): Promise<boolean> {
  const { state } = call
  let track: MediaStreamTrack | undefined
  state.isCameraStarting = true
  try {
    await call.during(withPhoneScreen(screen => screen.keepAppRunning(call, 'active', 'video')))
    track = await openCamera(call, FRONT_CAMERA)
    await addPicture(call, track)
    replaceLocalTrack(state, 'video', track)
    state.callType = 'video'
    state.isCameraOff = false
    return true
  } catch (failure) {
    track?.stop()
    if (call.isOver) return false
    logger.warn('The camera could not be turned on:', failure)
    tellWhyUnseen(failure)
    await withPhoneScreen(screen => screen.keepAppRunning(call, 'active')).catch(error =>
      logger.warn('Call type on the phone:', error),
    )
    return false
  } finally {
    state.isCameraStarting = false
  }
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
