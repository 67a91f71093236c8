import { logger } from '@/server/logger'
import type { Call } from '../call'
import type { CallQuality } from './createCallStatsCollector'
import { networkType } from './networkType'
import { VIDEO_QUALITY_TIERS, videoQualityTier, type VideoQualityTier } from './videoQualityTier'

const EVERY_MS = 10_000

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
