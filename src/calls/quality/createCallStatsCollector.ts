import { codedError } from '@/lib/codedError'
import { withDeadline } from '@/lib/withDeadline'

type Kind = 'audio' | 'video'

/** What has gone over the line so far, and how well. Times are in seconds. */
export interface CallQuality {
  audioPacketsLost: number
  audioPacketsSent: number
  audioPacketsReceived: number
  videoPacketsLost: number
  videoPacketsSent: number
  videoPacketsReceived: number
  audioJitter: number
  videoJitter: number
  roundTripTime: number
  samples: number
  audioCodec: string | null
  videoCodec: string | null
  videoResolution: string | null
  /** Since when both hear, and in a call by video also see, each other. */
  mediaConnectedAt: string | null
  mediaDurationSeconds: number | null
}

/** What the browser tells of a stream, of a way between the devices, or of a codec; each has only some of it. */
type Stats = RTCStats &
  Partial<
    Omit<RTCInboundRtpStreamStats, keyof RTCStats> &
      Omit<RTCOutboundRtpStreamStats, keyof RTCStats> &
      Omit<RTCIceCandidatePairStats, keyof RTCStats> & { mimeType: string }
  >

interface Stream {
  kind: Kind
  codec: string | null
  /** Of the stream as it runs now, and before it began anew. */
  packets: Packets
  earlier: Packets
}
interface Packets {
  sent: number
  received: number
  lost: number
}

const NONE: Packets = { sent: 0, received: 0, lost: 0 }
const LONGEST_S = 7200

const packetsOf = ({ packetsSent = 0, packetsReceived = 0, packetsLost = 0 }: Stats): Packets => ({
  sent: packetsSent,
  received: packetsReceived,
  // Below zero when some arrive twice.
  lost: Math.max(packetsLost, 0),
})
const sum = (a: Packets, b: Packets): Packets => ({
  sent: a.sent + b.sent,
  received: a.received + b.received,
  lost: a.lost + b.lost,
})
const flow = ({ sent, received }: Packets) => sent + received

const secondsSince = (time: number) =>
  Math.min(Math.max(Math.floor((Date.now() - time) / 1000), 0), LONGEST_S)

/** Turns what the browser counts for each stream of a connection into the measures of one call. */
export function createCallStatsCollector() {
  const streams = new Map<string, Stream>()
  const jitter = { audio: 0, video: 0 }
  let roundTripTime = 0
  let frame = { width: 0, height: 0 }
  let samples = 0
  let expectedMediaType: Kind = 'audio'
  let connectedAt: number | null = null
  let asked = 0
  let applied = 0

  const packetsOfKind = (kind: Kind) =>
    [...streams.values()]
      .filter(stream => stream.kind === kind)
      .reduce((all, { earlier, packets }) => sum(all, sum(earlier, packets)), NONE)

  const flowsBothWays = (kind: Kind) => {
    const { sent, received } = packetsOfKind(kind)
    return sent > 0 && received > 0
  }

  function codecOf(kind: Kind) {
    const [busiest] = [...streams.values()]
      .filter(stream => stream.kind === kind)
      .sort((a, b) => flow(sum(b.earlier, b.packets)) - flow(sum(a.earlier, a.packets)))
    return busiest?.codec ?? null
  }

  function countStream(stats: Stats, codec: string | undefined) {
    const known = streams.get(stats.id)
    const packets = packetsOf(stats)
    const beganAnew = known && flow(packets) < flow(known.packets)
    streams.set(stats.id, {
      kind: stats.kind as Kind,
      codec: codec ?? known?.codec ?? null,
      packets,
      earlier: beganAnew ? sum(known.earlier, known.packets) : (known?.earlier ?? NONE),
    })
    const { frameWidth: width = 0, frameHeight: height = 0 } = stats
    // Before the first picture come frames of a few points.
    if (Math.min(width, height) >= 10 && width * height >= frame.width * frame.height)
      frame = { width, height }
  }

  function apply(report: Stats[]) {
    const codecs = new Map(report.map(({ id, mimeType }) => [id, mimeType?.split('/').pop()]))
    const latest = { audio: [] as number[], video: [] as number[] }
    for (const stats of report) {
      if (stats.type !== 'inbound-rtp' && stats.type !== 'outbound-rtp') continue
      countStream(stats, codecs.get(stats.codecId ?? ''))
      if (stats.jitter !== undefined) latest[stats.kind as Kind].push(stats.jitter)
    }
    for (const kind of ['audio', 'video'] as const)
      if (latest[kind].length) jitter[kind] = Math.max(...latest[kind])

    // The other ways are only kept in reserve, however long they are.
    const ways = report.filter(({ state, nominated }) => state === 'succeeded' && nominated)
    const times = ways.map(({ currentRoundTripTime }) => currentRoundTripTime ?? 0)
    if (times.length) roundTripTime = Math.max(...times)

    samples++
    const isConnected = flowsBothWays('audio') && (expectedMediaType === 'audio' || flowsBothWays('video'))
    if (isConnected) connectedAt ??= Date.now()
  }

  function getSnapshot(): CallQuality {
    const audio = packetsOfKind('audio')
    const video = packetsOfKind('video')
    return {
      audioPacketsLost: audio.lost,
      audioPacketsSent: audio.sent,
      audioPacketsReceived: audio.received,
      videoPacketsLost: video.lost,
      videoPacketsSent: video.sent,
      videoPacketsReceived: video.received,
      audioJitter: jitter.audio,
      videoJitter: jitter.video,
      roundTripTime,
      samples,
      audioCodec: codecOf('audio'),
      videoCodec: codecOf('video'),
      videoResolution: frame.width ? `${frame.width}x${frame.height}` : null,
      mediaConnectedAt: connectedAt === null ? null : new Date(connectedAt).toISOString(),
      mediaDurationSeconds: connectedAt === null ? null : secondsSince(connectedAt),
    }
  }

  return {
    getSnapshot,
    async collect(connection: RTCPeerConnection, { timeoutMs = 3000 } = {}) {
      const mine = ++asked
      const report = await withDeadline(
        timeoutMs,
        () => connection.getStats(),
        () => codedError('CALL_STATS_TIMEOUT', 'Call stats operation timed out'),
      )
      if (mine > applied) {
        applied = mine
        apply([...report.values()])
      }
      return getSnapshot()
    },
    /** With a picture both ways the call counts as connected only once it has arrived. */
    setExpectedMediaType(type: Kind) {
      if (type === 'video' && expectedMediaType === 'audio') connectedAt = null
      expectedMediaType = type
    },
  }
}
