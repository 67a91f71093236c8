import { logger } from '@/server/logger'
import type { Call } from '../call'
import { onPhone } from '../phone/onPhone'
import { tellCameraOff } from './announceCameraOff'
import { FRONT_CAMERA, isBackCamera, keepTrack, openCamera, sendTrack } from './localTracks'
import { tellWhyUnseen } from './mediaTrouble'
import { sendMediaChange } from './sendMediaChange'

/** Sends this picture and waits until the other side takes it. What fails leaves the line as it was. */
async function addPicture(call: Call, track: MediaStreamTrack) {
  const undo = await call.during(sendTrack(call, track))
  try {
    if (!(await call.during(call.connection.negotiate({ key: 'local-media-change' }))))
      throw new Error('Video renegotiation did not complete')
    await sendMediaChange(call, 'video_enabled', { requireAck: true, isBackCamera: isBackCamera(track) })
  } catch (failure) {
    if (!call.isOver) {
      void tellCameraOff(call)
      await undo()
    }
    throw failure
  }
}

/** Adds the own picture to the call, which is one by video from then on. Whoever can't be seen goes on talking. */
export async function startCamera(call: Call): Promise<boolean> {
  const { state } = call
  let track: MediaStreamTrack | undefined
  state.isCameraStarting = true
  try {
    await call.during(onPhone(screen => screen.protect(call, 'active', 'video')))
    track = await openCamera(call, FRONT_CAMERA)
    await addPicture(call, track)
    keepTrack(state, 'video', track)
    state.callType = 'video'
    state.isCameraOff = false
    return true
  } catch (failure) {
    track?.stop()
    if (call.isOver) return false
    logger.warn('The camera could not be turned on:', failure)
    tellWhyUnseen(failure)
    await onPhone(screen => screen.protect(call, 'active')).catch(error =>
      logger.warn('Call type on the phone:', error),
    )
    return false
  } finally {
    state.isCameraStarting = false
  }
}
