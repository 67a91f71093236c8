import { watch } from 'vue'
import { codedError, hasCode } from '@/lib/codedError'
import { asRecord } from '@/lib/unknown'
import { wsService } from '@/server/live/wsService'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import type { MediaAction } from './createMediaRevisionCoordinator'

interface Options {
  /** Rejects unless the service has taken it. */
  requireAck?: boolean
  timeoutMs?: number
  isBackCamera?: boolean
}

/** Tells the other person, and the service, what has become of the own camera. */
export async function sendMediaChange(
  call: Call,
  action: MediaAction,
  { requireAck = false, timeoutMs = 4000, isBackCamera = call.state.isBackCamera }: Options = {},
) {
  const { callId, mediaRevisions } = call
  call.signal.throwIfAborted()
  if (!callId) throw new Error('Active call is unavailable for media change')

  const createChange = () => ({ ...mediaRevisions.createOperation(callId, action), isBackCamera })
  if (!requireAck) {
    wsService.emit('call:media-change', createChange())
    return null
  }

  async function tell() {
    const change = createChange()
    const reply = await call.during(wsService.emitWithAck('call:media-change', change, { timeoutMs }))
    if (reply.stale === true || reply.accepted === false) {
      throw codedError('MEDIA_REVISION_STALE', 'Server rejected a stale media revision', { details: reply })
    }
    const isSame =
      reply.mediaRevision === change.mediaRevision &&
      reply.operationId === change.operationId &&
      reply.authoritativeAction === action
    if (!isSame) {
      const message = 'Media revision acknowledgement does not match the operation'
      throw codedError('MEDIA_REVISION_ACK_MISMATCH', message, { details: reply })
    }
    if (action === 'video_enabled' && reply.callType !== 'video') {
      throw codedError('MEDIA_CHANGE_NOT_PERSISTED', 'Server did not persist the video proof contract')
    }
    return reply
  }

  try {
    return await tell()
  } catch (failure) {
    const { mediaRevision } = asRecord(asRecord(failure).details)
    const isCounted = mediaRevisions.observeServerRevision(callId, mediaRevision)
    const isBehind = hasCode(failure, 'MEDIA_REVISION_CONFLICT') || hasCode(failure, 'MEDIA_REVISION_STALE')
    if (!isCounted || !isBehind) throw failure
    return tell()
  }
}

export const sendCameraOff = (call: Call) =>
  sendMediaChange(call, 'video_disabled', { requireAck: true }).catch(failure => {
    if (!call.isOver) logger.warn('The other person may not know that the camera is off:', failure)
  })

/**
 * Who doesn't know that a camera is off sees a black picture. So it's said whenever it goes off, and again when the
 * line or the service is back.
 */
export function syncCameraOff(call: Call) {
  const { state } = call
  const isUnseen = () => state.callType === 'video' && state.isCameraOff && !state.isCameraStarting
  const isHeard = () => state.callStatus === 'connected' && wsService.isConnected
  call.run(() =>
    watch(
      () => isUnseen() && isHeard(),
      isNews => isNews && void sendCameraOff(call),
    ),
  )
}
