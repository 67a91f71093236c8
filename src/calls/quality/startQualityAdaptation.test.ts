import { expect, it } from 'vitest'
import type { CallQuality } from './createCallStatsCollector'
import { videoQualityTier } from './startQualityAdaptation'

const measured = (roundTripTime: number, videoPacketsLost: number, packets = 1000) =>
  ({
    roundTripTime,
    videoPacketsLost,
    videoPacketsSent: packets / 2,
    videoPacketsReceived: packets / 2,
  }) as CallQuality

it.each([
  ['a good line', measured(0.1, 50), null, '4g', 'high'],
  ['a slow answer', measured(0.2, 0), null, '4g', 'medium'],
  ['a very slow one', measured(0.31, 0), null, '4g', 'low'],
  ['some loss', measured(0, 60), null, 'unknown', 'medium'],
  ['much loss', measured(0, 110), null, 'unknown', 'low'],
  ['a loss that has passed', measured(0, 210, 2000), measured(0, 200), '4g', 'high'],
  ['a loss after a long good time', measured(0, 200, 101_000), measured(0, 0, 100_000), '4g', 'low'],
  ['a slower network', measured(0, 0), null, '3g', 'medium'],
  ['the slowest', measured(0, 0), null, 'slow-2g', 'low'],
])('chooses the picture for %s', (_, now, earlier, network, tier) =>
  expect(videoQualityTier(now, earlier, network)).toBe(tier),
)
