import { watchEffect } from 'vue'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import { createRemoteAudioPlayback } from './createRemoteAudioPlayback'

const playbacks = new WeakMap<Call, ReturnType<typeof createRemoteAudioPlayback>>()

function playbackOf(call: Call) {
  const known = playbacks.get(call)
  if (known) return known
  const { state } = call
  const playback = createRemoteAudioPlayback({
    getAudioElement: () => state.remoteAudio,
    onError: failure => logger.warn('The other’s voice can’t be played:', failure),
    onStateChange: playbackState => (state.remoteAudioPlaybackState = playbackState),
  })
  const follow = () => playback.mute(!state.canChooseOutput && !state.isSpeakerOn)
  call.run(() => watchEffect(follow, { flush: 'sync' }))
  call.whenOver(playback.clear)
  playbacks.set(call, playback)
  return playback
}

/** The other's voice, in place of what was heard of them before. */
export const playRemoteAudio = (call: Call, track: MediaStreamTrack) =>
  playbackOf(call).activate(new MediaStream([track]))

/** Some players go on into the loudspeaker that they began with. */
export const restartRemoteAudio = (call: Call) => playbacks.get(call)?.restart() ?? false
