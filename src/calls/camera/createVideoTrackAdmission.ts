import type { CallType } from '../callState'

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
