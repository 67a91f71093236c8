import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createCallStatsCollector } from './createCallStatsCollector'

type Measure = Record<string, unknown>

const NOON = '2026-03-01T12:00:00.000Z'
const reported = (stats: Measure[]) => new Map(stats.map((entry, index) => [index, entry]))
const connectionWith = (...stats: Measure[]) =>
  ({ getStats: async () => reported(stats) }) as unknown as RTCPeerConnection

const sent = (kind: string, packetsSent: number, more: Measure = {}) => ({
  id: `out-${kind}`,
  type: 'outbound-rtp',
  kind,
  packetsSent,
  ...more,
})
const received = (kind: string, packetsReceived: number, more: Measure = {}) => ({
  id: `in-${kind}`,
  type: 'inbound-rtp',
  kind,
  packetsReceived,
  ...more,
})

beforeEach(() => void vi.useFakeTimers({ now: new Date(NOON) }))
afterEach(() => void vi.useRealTimers())

it('tells how the line is', async () => {
  const quality = await createCallStatsCollector().collect(
    connectionWith(
      { id: 'opus', type: 'codec', mimeType: 'audio/opus' },
      sent('audio', 90, { codecId: 'opus' }),
      received('audio', 100, { codecId: 'opus', packetsLost: 3, jitter: 0.02 }),
      received('video', 50, { frameWidth: 640, frameHeight: 480, packetsLost: -1 }),
      sent('video', 60, { frameWidth: 2, frameHeight: 2 }),
      {
        id: 'direct',
        type: 'candidate-pair',
        state: 'succeeded',
        nominated: true,
        currentRoundTripTime: 0.04,
      },
      {
        id: 'detour',
        type: 'candidate-pair',
        state: 'succeeded',
        nominated: false,
        currentRoundTripTime: 0.4,
      },
    ),
  )
  expect(quality).toEqual({
    audioPacketsLost: 3,
    audioPacketsSent: 90,
    audioPacketsReceived: 100,
    videoPacketsLost: 0,
    videoPacketsSent: 60,
    videoPacketsReceived: 50,
    audioJitter: 0.02,
    videoJitter: 0,
    roundTripTime: 0.04,
    samples: 1,
    audioCodec: 'opus',
    videoCodec: null,
    videoResolution: '640x480',
    mediaConnectedAt: NOON,
    mediaDurationSeconds: 0,
  })
})

it('counts on when a stream begins anew, and doesn’t count a packet twice that was late', async () => {
  const collector = createCallStatsCollector()
  await collector.collect(connectionWith(received('audio', 100, { packetsLost: 5 })))
  await collector.collect(connectionWith(received('audio', 110, { packetsLost: 4 })))
  const quality = await collector.collect(connectionWith(received('audio', 20, { packetsLost: 1 })))
  expect(quality).toMatchObject({ audioPacketsReceived: 130, audioPacketsLost: 5 })
})

it('counts as connected from when both hear, and with pictures both ways also see, each other', async () => {
  const collector = createCallStatsCollector()
  const voices = [sent('audio', 1), received('audio', 1)]
  const since = async (...stats: Measure[]) =>
    (await collector.collect(connectionWith(...stats))).mediaConnectedAt
  expect(await since(sent('audio', 1))).toBeNull()
  expect(await since(...voices)).toBe(NOON)

  collector.setExpectedMediaType('video')
  expect(await since(...voices, sent('video', 1))).toBeNull()
  vi.advanceTimersByTime(1000)
  expect(await since(...voices, sent('video', 1), received('video', 1))).toBe('2026-03-01T12:00:01.000Z')
  vi.advanceTimersByTime(3 * 3600 * 1000)
  expect(collector.getSnapshot().mediaDurationSeconds).toBe(7200)
})

it('doesn’t wait for ever, nor go back to an answer that comes too late', async () => {
  const answers: ((stats: unknown) => void)[] = []
  const slow = {
    getStats: () => new Promise(resolve => answers.push(resolve)),
  } as unknown as RTCPeerConnection
  const collector = createCallStatsCollector()
  const late = collector.collect(slow)
  await collector.collect(connectionWith(sent('audio', 9)))
  answers.pop()!(reported([sent('audio', 5)]))
  expect(await late).toMatchObject({ audioPacketsSent: 9, samples: 1 })

  const lost = expect(collector.collect(slow)).rejects.toMatchObject({ code: 'CALL_STATS_TIMEOUT' })
  await vi.advanceTimersByTimeAsync(3000)
  await lost
})
