import { apiService } from '@/server/api/apiService'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import { showRemoteVideo } from '../camera/remoteVideo'
import { playRemoteAudio } from '../sounds/remoteAudio'

/** What the others need of the line between the two devices. */
export interface CallConnection {
  /** Null until both sides want the call. */
  readonly peerConnection: RTCPeerConnection | null
  /** Opens the line and puts the own voice and picture on it; what has arrived too early is used now. */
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
  negotiate(request: { key: string; iceRestart?: boolean; timeoutMs?: number }): Promise<boolean>
}

/** The simplest form: one offer, one answer. */
export function createConnection(call: Call): CallConnection {
  const { state } = call
  let peer: RTCPeerConnection | null = null
  let early: RTCIceCandidateInit[] = []

  async function flush() {
    if (!peer?.remoteDescription) return
    const candidates = early
    early = []
    for (const candidate of candidates)
      await peer.addIceCandidate(candidate).catch(error => logger.warn('ICE', error))
  }

  const send = (description: RTCSessionDescriptionInit) =>
    apiService.sendCallDescription(call.callId!, description, { signal: call.signal })

  return {
    get peerConnection() {
      return peer
    },
    setupPeerConnection(iceServers) {
      const opened = (peer = new RTCPeerConnection({ iceServers: (iceServers as RTCIceServer[]) ?? [] }))
      call.whenOver(() => opened.close())
      for (const track of state.localStream?.getTracks() ?? []) opened.addTrack(track, state.localStream!)
      opened.onicecandidate = ({ candidate }) => {
        if (candidate)
          void apiService.sendIceCandidate(call.callId!, candidate.toJSON(), { signal: call.signal })
      }
      opened.ontrack = ({ track, streams }) => {
        state.remoteStream ??= streams[0] ?? new MediaStream()
        if (!state.remoteStream.getTracks().includes(track)) state.remoteStream.addTrack(track)
        if (track.kind === 'video') showRemoteVideo(call)
        if (track.kind === 'audio') playRemoteAudio(call, track)
      }
      opened.oniceconnectionstatechange = () => {
        if (['connected', 'completed'].includes(opened.iceConnectionState)) state.callStatus = 'connected'
      }
    },
    async sendInitialOffer() {
      await peer!.setLocalDescription()
      await call.during(send(peer!.localDescription!.toJSON()))
    },
    async answerFirstOffer(offer, candidates) {
      early.push(...candidates)
      if (offer) await this.handleRemoteOffer(offer)
    },
    async handleRemoteOffer(offer) {
      if (!peer) return
      await peer.setRemoteDescription(offer)
      await flush()
      await peer.setLocalDescription()
      await call.during(send(peer.localDescription!.toJSON()))
    },
    async handleRemoteAnswer(answer) {
      if (peer?.signalingState !== 'have-local-offer') return
      await peer.setRemoteDescription(answer)
      await flush()
    },
    async handleRemoteIceCandidate(candidate) {
      early.push(candidate)
      await flush()
    },
    negotiate: async () => false,
  }
}
