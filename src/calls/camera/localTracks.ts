import type { Call } from '../call'
import type { CallState } from '../callState'

export const CAMERA_CONSTRAINTS: MediaTrackConstraints = {
  width: { ideal: 640, max: 1280 },
  height: { ideal: 480, max: 720 },
  frameRate: { ideal: 24, max: 30 },
}
export const FRONT_CAMERA: MediaTrackConstraints = { ...CAMERA_CONSTRAINTS, facingMode: 'user' }

export const isBackCamera = (track?: MediaStreamTrack) => track?.getSettings().facingMode === 'environment'

/** The own camera as it is in the call, whether it is on or off. */
export const cameraTrack = ({ localStream }: CallState) => localStream?.getVideoTracks()[0]

export const openCamera = async (call: Call, video: MediaTrackConstraints) =>
  (await call.during(call.capture({ video }))).getVideoTracks()[0]!

/** Microphone and camera send only what the person wants to be heard and seen. */
export function applyLocalMediaPreferences(
  stream: MediaStream | null,
  { muted, cameraOff }: { muted: boolean; cameraOff: boolean },
) {
  const audio = stream?.getAudioTracks() ?? []
  const video = stream?.getVideoTracks() ?? []
  for (const track of audio) track.enabled = !muted
  for (const track of video) track.enabled = !cameraOff
  return { audioTracks: audio.length, videoTracks: video.length }
}

export const applyPreferences = ({ localStream, isMuted, isCameraOff }: CallState) =>
  applyLocalMediaPreferences(localStream, { muted: isMuted, cameraOff: isCameraOff })

/** Puts a track on the line in place of the one of its kind; gives back how to undo that. */
export async function sendTrack({ connection }: Call, track: MediaStreamTrack) {
  const peer = connection.peerConnection
  // The line takes what is there when it is opened.
  if (!peer) return () => {}

  const used = peer.getTransceivers().find(({ receiver }) => receiver.track.kind === track.kind)
  if (!used) {
    const sender = peer.addTrack(track)
    return () => peer.removeTrack(sender)
  }
  const { sender, direction } = used
  const before = sender.track
  await sender.replaceTrack(track)
  used.direction = 'sendrecv'
  return async () => {
    used.direction = direction
    await sender.replaceTrack(before)
  }
}

/** The own stream with another microphone or camera, or without one. A new stream, so that who shows it notices. */
export function replaceLocalTrack(state: CallState, kind: string, track?: MediaStreamTrack) {
  const before = state.localStream?.getTracks() ?? []
  state.localStream = new MediaStream([
    ...before.filter(kept => kept.kind !== kind),
    ...(track ? [track] : []),
  ])
  for (const replaced of before) if (replaced.kind === kind && replaced !== track) replaced.stop()
}
