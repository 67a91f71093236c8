import { codedError } from '@/lib/codedError'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import { runCallControlLane } from '../setup/runCallControlLane'
import { CAMERA_CONSTRAINTS, cameraTrack, openCamera, replaceLocalTrack, sendTrack } from './localTracks'
import { sendMediaChange } from './sendMediaChange'
import { listCameras, loseCamera } from './watchDevices'

/** From front to back, or to the next one where cameras don't say which way they look. */
async function chooseCameras(running: MediaStreamTrack) {
  const { facingMode, deviceId = '' } = running.getSettings()
  if (facingMode) {
    const other = facingMode === 'environment' ? 'user' : 'environment'
    return { current: { facingMode: { exact: facingMode } }, next: { facingMode: { exact: other } } }
  }
  const ids = (await listCameras()).map(camera => camera.deviceId)
  const next = ids[(ids.indexOf(deviceId) + 1) % ids.length] ?? deviceId
  return { current: { deviceId: { exact: deviceId } }, next: { deviceId: { exact: next } } }
}

/** Whether another camera shows the person, or what they want to show, from now on. */
export const switchCamera = (call: Call): Promise<boolean> =>
  runCallControlLane(call, 'video', async () => {
    const { state } = call
    const before = cameraTrack(state)
    if (!before || !state.hasMultipleCameras) return false
    const { deviceId } = before.getSettings()
    const { current, next } = await chooseCameras(before)

    async function take(camera: MediaTrackConstraints, isOther: boolean) {
      const track = await openCamera(call, { ...CAMERA_CONSTRAINTS, ...camera })
      try {
        if (isOther && track.getSettings().deviceId === deviceId)
          throw codedError('CALL_CAMERA_FACING_MODE_MISMATCH')
        track.enabled = !state.isCameraOff
        await call.during(sendTrack(call, track))
      } catch (failure) {
        track.stop()
        throw failure
      }
      replaceLocalTrack(state, 'video', track)
    }

    try {
      await take(next, true).catch(() => {
        // Many devices open only one camera at a time.
        before.stop()
        return take(next, true)
      })
    } catch (failure) {
      if (call.isOver) return false
      logger.warn('📷 Camera flip failed:', failure)
      await take(current, false).catch(() => call.isOver || loseCamera(call))
      return false
    }
    await sendMediaChange(call, 'camera_flipped')
    return true
  })
