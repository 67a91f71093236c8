import type { Call } from '../call'
import type { NegotiationRequest } from '../negotiation/createOfferNegotiationCoordinator'
import { watchQuality } from '../quality/watchQuality'
import { exchangeCandidates } from './candidates'
import { iceServersFor } from './iceServers'
import { keepConnected } from './mediaPath'
import { openPeerConnection } from './openPeerConnection'
import { takeRemoteMedia } from './remoteMedia'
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

/** All that belongs to an open line; it ends with the call. */
function openLine(call: Call, iceServers: unknown) {
  const peerConnection = openPeerConnection(call, iceServersFor(iceServers))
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
export function createConnection(call: Call): CallConnection {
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
