import { listen } from '@/lib/listen'
import type { Call } from '../call'
import { showRemoteVideo } from '../camera/remoteVideo'
import { playRemoteAudio } from '../sounds/remoteAudio'

/** Takes the other's voice and picture as they come. */
export function takeRemoteMedia(call: Call, peer: RTCPeerConnection) {
  const { state } = call
  listen(peer, 'track', ({ track, streams }) => {
    state.remoteStream ??= streams[0] ?? new MediaStream()
    if (!state.remoteStream.getTracks().includes(track)) state.remoteStream.addTrack(track)
    if (track.kind === 'audio') playRemoteAudio(call, track)
    else showRemoteVideo(call)
  })
}
