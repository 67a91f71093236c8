import { listen } from '@/lib/listen'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import { updateRemoteVideo } from '../camera/remoteVideo'
import { watchQuality } from '../quality/watchQuality'
import { playRemoteAudio } from '../sounds/remoteAudio'
import type { NegotiationRequest } from './createOfferNegotiationCoordinator'
import { exchangeCandidates } from './iceCandidates'
import { iceServersOrFallback } from './iceServers'
import { keepConnected } from './mediaPath'
import { startSignalling } from './signalling'
import { watchRemoteAudio } from './watchRemoteAudio'

/** What the others need of the line between the two devices. */
export interface CallConnection {
  /** Null until the line is opened. */
  readonly peerConnection: RTCPeerConnection | null
  /** Opens the line and puts the own voice and picture on it. */
  setupPeerConnection(iceServers: unknown): void
  /** The caller's first offer. */
  sendInitialOffer(): Promise<void>
  /** Answers the offer that came with the acceptance, unless a newer one has come live. */
  answerFirstOffer(
    offer: RTCSessionDescriptionInit | null | undefined,
    candidates: RTCIceCandidateInit[],
  ): Promise<void>

  handleRemoteOffer(offer: RTCSessionDescriptionInit): Promise<void>
  handleRemoteAnswer(answer: RTCSessionDescriptionInit): Promise<void>
  handleRemoteIceCandidate(candidate: RTCIceCandidateInit): Promise<void>

  /** Agrees anew on what is sent, or on the way it takes; whether that has succeeded. */
  negotiate(request: NegotiationRequest): Promise<boolean>
}

/** Best first. The rest stays as the browser has it. */
const PREFERRED_CODECS = { audio: ['opus'], video: ['vp8', 'h264'] } as const

function applyCodecPreferences(peer: RTCPeerConnection) {
  for (const transceiver of peer.getTransceivers()) {
    const kind = transceiver.sender.track?.kind as keyof typeof PREFERRED_CODECS | undefined
    if (!kind) continue
    const rank = ({ mimeType }: RTCRtpCodec) => {
      const place = PREFERRED_CODECS[kind].findIndex(name => mimeType.toLowerCase().includes(name))
      return place < 0 ? PREFERRED_CODECS[kind].length : place
    }
    try {
      const { codecs = [] } = RTCRtpSender.getCapabilities(kind) ?? {}
      transceiver.setCodecPreferences?.([...codecs].sort((a, b) => rank(a) - rank(b)))
    } catch (failure) {
      logger.warn(`Failed to set codec preferences for ${kind}:`, failure)
    }
  }
}

/** A line to the other device, with the own voice and picture on it. It closes with the call. */
function openPeerConnection({ state, direction, whenOver }: Call, iceServers: RTCIceServer[]) {
  const peer = new RTCPeerConnection({ iceServers, iceTransportPolicy: 'all' })
  whenOver(() => peer.close())

  const { localStream, callType } = state
  for (const track of localStream?.getTracks() ?? []) peer.addTrack(track, localStream!)
  // Without a camera the offer has to ask for the other's picture.
  if (direction === 'outgoing' && callType === 'video' && !localStream?.getVideoTracks().length)
    peer.addTransceiver('video', { direction: 'recvonly' })
  applyCodecPreferences(peer)
  return peer
}

/** Takes the other's voice and picture as they come. */
function takeRemoteMedia(call: Call, peer: RTCPeerConnection) {
  const { state } = call
  listen(peer, 'track', ({ track, streams }) => {
    state.remoteStream ??= streams[0] ?? new MediaStream()
    if (!state.remoteStream.getTracks().includes(track)) state.remoteStream.addTrack(track)
    if (track.kind === 'audio') playRemoteAudio(call, track)
    else updateRemoteVideo(call)
  })
}

/** All that belongs to an open line; it ends with the call. */
function openLine(call: Call, iceServers: unknown) {
  const peerConnection = openPeerConnection(call, iceServersOrFallback(iceServers))
  return call.run(() => {
    const { flushPendingIceCandidates, handleRemoteIceCandidate } = exchangeCandidates(call, peerConnection)
    const signalling = startSignalling(call, peerConnection, flushPendingIceCandidates)
    takeRemoteMedia(call, peerConnection)
    keepConnected(call, peerConnection)
    watchQuality(call, peerConnection)
    watchRemoteAudio(call, peerConnection)
    return { peerConnection, handleRemoteIceCandidate, ...signalling }
  })
}

/** The line of one call. What the other side tells before it is open waits for it. */
export function createCallConnection(call: Call): CallConnection {
  let line: ReturnType<typeof openLine> | null = null
  let pendingOffer: RTCSessionDescriptionInit | null = null
  const early: RTCIceCandidateInit[] = []

  return {
    get peerConnection() {
      return line?.peerConnection ?? null
    },
    setupPeerConnection(iceServers) {
      line = openLine(call, iceServers)
      for (const candidate of early) void line.handleRemoteIceCandidate(candidate)
    },
    async sendInitialOffer() {
      await call.during(line!.sendInitialOffer())
    },
    async answerFirstOffer(offer, candidates) {
      for (const candidate of candidates) void line!.handleRemoteIceCandidate(candidate)
      const newest = pendingOffer ?? offer
      if (newest) await call.during(line!.answerRemoteOffer(newest))
    },

    async handleRemoteOffer(offer) {
      if (line) await line.handleRemoteOffer(offer)
      else pendingOffer = offer
    },
    async handleRemoteAnswer(answer) {
      await line?.handleRemoteAnswer(answer)
    },
    async handleRemoteIceCandidate(candidate) {
      if (line) await line.handleRemoteIceCandidate(candidate)
      else early.push(candidate)
    },
    negotiate: async request => line?.negotiate(request) ?? false,
  }
}
