import type { CallQuality } from './createCallStatsCollector'

export const VIDEO_QUALITY_TIERS = {
  high: { width: 1280, height: 720, frameRate: 30, maxBitrate: 2_500_000 },
  medium: { width: 640, height: 480, frameRate: 24, maxBitrate: 1_000_000 },
  low: { width: 320, height: 240, frameRate: 15, maxBitrate: 500_000 },
} as const
export type VideoQualityTier = keyof typeof VIDEO_QUALITY_TIERS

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
