import * as v from 'valibot'
import { anyId } from '@/lib/defineContract'
import type { Call } from '../call'
import type { CallType } from '../callState'

const MediaChange = v.object({
  from: v.fallback(anyId, ''),
  action: v.string(),
  // Older applications don't number their changes.
  mediaRevision: v.optional(v.unknown()),
  operationId: v.optional(v.unknown()),
})

/** Whether a picture of the other person may be shown: only once the call is one by video, and until they turn it off. */
export function createVideoTrackAdmission(callType: CallType = 'audio') {
  let isAuthorized = callType === 'video'
  let isAllowed = isAuthorized

  return {
    reset(type: CallType) {
      isAuthorized = isAllowed = type === 'video'
    },
    /** The other person has turned their camera on. */
    authorizeVideo: () => (isAuthorized = isAllowed = true),
    /** And off again. */
    videoDisabled() {
      isAllowed = false
      return isAuthorized
    },
    canPromoteTrack: (kind: string) => kind === 'video' && isAllowed,
    get isVideoAuthorized() {
      return isAuthorized
    },
  }
}

/** The other's picture has come, gone, or been announced. A call by voice becomes one by video with it. */
export function updateRemoteVideo({ state, videoAdmission }: Call) {
  const isAdmitted = videoAdmission.canPromoteTrack('video')
  const tracks = state.remoteStream?.getVideoTracks() ?? []
  state.remoteVideoAvailable = isAdmitted && tracks.some(({ readyState }) => readyState === 'live')
  state.isRemoteCameraOff = !isAdmitted
  if (!isAdmitted) return
  state.callType = 'video'
  if (!state.localStream?.getVideoTracks().length) state.isCameraOff = true
}

/** The other person has turned their camera on or off. */
export function handleRemoteMediaChange(call: Call, event: unknown) {
  const { success, output: change } = v.safeParse(MediaChange, event)
  if (!success || !call.mediaRevisions.acceptRemote({ ...change, callId: call.callId! }).accepted) return
  if (change.action === 'video_enabled') call.videoAdmission.authorizeVideo()
  else if (change.action === 'video_disabled') call.videoAdmission.videoDisabled()
  else return
  updateRemoteVideo(call)
}
