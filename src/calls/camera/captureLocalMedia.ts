import type { Call } from '../call'

/** Microphone and, in a video call, camera, as the person has set them. */
export async function captureLocalMedia(call: Call) {
  const { state } = call
  const stream = await call.during(call.capture({ audio: true, video: state.callType === 'video' }))
  for (const track of stream.getAudioTracks()) track.enabled = !state.isMuted
  for (const track of stream.getVideoTracks()) track.enabled = !state.isCameraOff
  state.localStream = stream
}
