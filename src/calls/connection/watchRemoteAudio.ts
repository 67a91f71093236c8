import { watch } from 'vue'
import { isNativeShell } from '@/lib/nativeShell'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import type { RemoteAudioHealth } from '../callState'
import type { RemoteAudioPlaybackState } from '../sounds/remoteAudio'
import { isConnected } from './mediaPath'

/** Playing takes a moment to begin. */
const PLAYS_WITHIN_MS = 3000
/** Silence on an open line: after this another way is looked for, and after that it is said. */
const SEEK_AFTER_MS = 7000
const SAY_AFTER_MS = 16_000

/** Why the other person can't be heard: the line, their microphone, this device, or its loudspeaker. */
function classifyRemoteAudioHealth({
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

const shouldShowRemoteAudioWarning = ({ health }: { health: RemoteAudioHealth | null }) =>
  health === 'no-rtp' || health === 'playback-failed'

/** Tells why the other can't be heard although the line is open. */
export function watchRemoteAudio(call: Call, peer: RTCPeerConnection) {
  const { state, connection } = call
  /** Silence, or what keeps arrived sound from being heard. */
  let trouble: { isSilent: boolean; since: number; isSeeking: boolean } | null = null

  function settle() {
    trouble = null
    state.remoteAudioHealth = null
    state.audioWarningVisible = false
  }

  function checkRemoteAudioHealth() {
    if (!state.quality || !isConnected(peer)) return void (trouble = null)
    const health = classifyRemoteAudioHealth({
      iceConnected: true,
      audioPacketsReceived: state.quality.audioPacketsReceived,
      playbackStatus: state.remoteAudioPlaybackState?.status,
      isNative: isNativeShell(),
      routeConfirmed: state.audioRouteConfirmed,
    })
    if (health === 'healthy') return settle()

    const isSilent = health === 'no-rtp'
    if (trouble?.isSilent !== isSilent) trouble = { isSilent, since: performance.now(), isSeeking: false }
    const lasts = performance.now() - trouble.since
    if (health === 'playback-pending' && lasts < PLAYS_WITHIN_MS) return
    if (health !== state.remoteAudioHealth) logger.warn('The other can’t be heard:', health)
    state.remoteAudioHealth = health
    state.audioWarningVisible =
      shouldShowRemoteAudioWarning({ health }) && (!isSilent || lasts >= SAY_AFTER_MS)
    if (isSilent && lasts >= SEEK_AFTER_MS && !trouble.isSeeking) {
      trouble.isSeeking = true
      void connection.negotiate({ key: 'ice-restart', iceRestart: true })
    }
  }

  // The line is measured every few seconds.
  watch(
    [() => state.quality, () => state.remoteAudioPlaybackState, () => state.callStatus],
    checkRemoteAudioHealth,
  )
}
