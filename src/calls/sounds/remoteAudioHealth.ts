import type { RemoteAudioHealth } from '../callState'
import type { RemoteAudioPlaybackState } from './createRemoteAudioPlayback'

/** Why the other person can't be heard: the line, their microphone, this device, or its loudspeaker. */
export function classifyRemoteAudioHealth({
  iceConnected = false,
  audioPacketsReceived = 0,
  playbackStatus = 'idle' as RemoteAudioPlaybackState['status'],
  isNative = false,
  routeConfirmed = true,
}): RemoteAudioHealth {
  if (!iceConnected) return 'not-connected'
  if (audioPacketsReceived <= 0) return 'no-rtp'
  if (playbackStatus === 'failed') return 'playback-failed'
  if (playbackStatus !== 'playing') return 'playback-pending'
  return isNative && !routeConfirmed ? 'route-unconfirmed' : 'healthy'
}

export const shouldShowRemoteAudioWarning = ({ health }: { health: RemoteAudioHealth | null }) =>
  health === 'no-rtp' || health === 'playback-failed'
