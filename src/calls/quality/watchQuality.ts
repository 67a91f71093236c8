import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import { createCallStatsCollector } from './createCallStatsCollector'
import { networkType, startQualityAdaptation } from './startQualityAdaptation'

const EVERY_MS = 5000
const LAST_LOOK_MS = 1200

/** Measures the line for as long as the call lasts, and reports it to the service after the end. */
export function watchQuality(call: Call, connection: RTCPeerConnection) {
  const { state } = call
  const collector = createCallStatsCollector()

  function measure(timeoutMs?: number) {
    // Who shows the other something without being shown anything talks as well.
    const showsBothWays = [state.localStream, state.remoteStream].every(
      stream => stream?.getVideoTracks().length,
    )
    collector.setExpectedMediaType(showsBothWays ? 'video' : 'audio')
    return collector.collect(connection, { timeoutMs })
  }

  async function look() {
    if (connection.connectionState !== 'connected') return
    try {
      state.quality = await measure()
    } catch (failure) {
      if (!call.isOver) logger.warn('Stats collection error:', failure)
    }
  }

  async function finalizeCallStats() {
    // Nobody has answered.
    if (!connection.remoteDescription) return
    const iceConnectionState = state.hasConnected ? 'connected' : connection.iceConnectionState
    // Asked before the connection closes, it still answers.
    await measure(LAST_LOOK_MS).catch(() => {})
    const {
      audioCodec,
      videoCodec,
      videoResolution,
      mediaConnectedAt,
      mediaDurationSeconds,
      ...qualityStats
    } = collector.getSnapshot()
    // Never under the next person's name.
    if (useAuthStore().captureAuthSession().generation !== call.accountGeneration) return
    await apiService.sendCallStats(call.callId!, {
      qualityStats,
      iceConnectionState,
      networkType: networkType(),
      audioCodec,
      videoCodec,
      videoResolution,
      mediaConnectedAt,
      mediaDurationSeconds,
    })
  }

  const timer = setInterval(look, EVERY_MS)
  call.whenOver(() => {
    clearInterval(timer)
    finalizeCallStats().catch(failure => logger.warn('Failed to finalize call stats:', failure))
  })
  startQualityAdaptation(call, connection)
}
