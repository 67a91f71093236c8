import { logger } from '@/server/logger'
import type { Call } from '../call'
import type { CallQuality } from './createCallStatsCollector'

const EVERY_MS = 10_000

const VIDEO_QUALITY_TIERS = {
  high: { width: 1280, height: 720, frameRate: 30, maxBitrate: 2_500_000 },
  medium: { width: 640, height: 480, frameRate: 24, maxBitrate: 1_000_000 },
  low: { width: 320, height: 240, frameRate: 15, maxBitrate: 500_000 },
} as const
type VideoQualityTier = keyof typeof VIDEO_QUALITY_TIERS

interface MeasuredNavigator extends Navigator {
  /** Not every browser tells. */
  connection?: { effectiveType?: string }
}

/** How fast the device's connection is by the browser's own measure, such as "4g". */
export const networkType = () => (navigator as MeasuredNavigator).connection?.effectiveType ?? 'unknown'

/** How large a picture the line can carry just now: what was lost before the earlier measure no longer counts. */
export function videoQualityTier(
  now: CallQuality,
  earlier: CallQuality | null,
  network: string,
): VideoQualityTier {
  const since = (name: 'videoPacketsLost' | 'videoPacketsSent' | 'videoPacketsReceived') =>
    now[name] - (earlier?.[name] ?? 0)
  const loss = since('videoPacketsLost') / (since('videoPacketsSent') + since('videoPacketsReceived') || 1)
  const roundTripMs = now.roundTripTime * 1000
  if (roundTripMs > 300 || loss > 0.1 || ['slow-2g', '2g'].includes(network)) return 'low'
  if (roundTripMs > 150 || loss > 0.05 || network === '3g') return 'medium'
  return 'high'
}

async function send(sender: RTCRtpSender, tier: VideoQualityTier) {
  const { width, height, frameRate, maxBitrate } = VIDEO_QUALITY_TIERS[tier]
  await sender.track!.applyConstraints({
    width: { ideal: width },
    height: { ideal: height },
    frameRate: { ideal: frameRate },
  })
  const parameters = sender.getParameters()
  const [first = {} as RTCRtpEncodingParameters, ...others] = parameters.encodings
  await sender.setParameters({ ...parameters, encodings: [{ ...first, maxBitrate }, ...others] })
}

/** Makes the own picture smaller while the line is bad, so that the voice gets through. */
export function startQualityAdaptation({ state, whenOver }: Call, connection: RTCPeerConnection) {
  let current: VideoQualityTier = 'high'
  let earlier: CallQuality | null = null

  async function adapt() {
    const { quality } = state
    const sender = connection.getSenders().find(({ track }) => track?.kind === 'video')
    if (!quality || quality === earlier) return
    const tier = videoQualityTier(quality, earlier, networkType())
    earlier = quality
    if (!sender || tier === current) return
    try {
      await send(sender, tier)
      current = tier
    } catch (failure) {
      logger.warn('Failed to adapt video quality:', failure)
    }
  }
  const timer = setInterval(adapt, EVERY_MS)
  whenOver(() => clearInterval(timer))
}
