import { watch } from 'vue'
import { logger } from '@/server/logger'
import { wsService } from '@/server/live/wsService'
import type { Call } from '../call'
import { sendMediaChange } from './sendMediaChange'

export const tellCameraOff = (call: Call) =>
  sendMediaChange(call, 'video_disabled', { requireAck: true }).catch(failure => {
    if (!call.isOver) logger.warn('The other person may not know that the camera is off:', failure)
  })

/**
 * Who doesn't know that a camera is off sees a black picture. So it's said whenever it goes off, and again when the
 * line or the service is back.
 */
export function announceCameraOff(call: Call) {
  const { state } = call
  const isUnseen = () => state.callType === 'video' && state.isCameraOff && !state.isCameraStarting
  const isHeard = () => state.callStatus === 'connected' && wsService.isConnected
  call.run(() =>
    watch(
      () => isUnseen() && isHeard(),
      isNews => isNews && void tellCameraOff(call),
    ),
  )
}
