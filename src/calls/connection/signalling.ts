import { listen } from '@/lib/listen'
import { pause } from '@/lib/pause'
import { apiService } from '@/server/api/apiService'
import { accepted } from '@/server/api/replies'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { wsService } from '@/server/live/wsService'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import { createOfferNegotiationCoordinator } from './createOfferNegotiationCoordinator'
import { createSdpAnswerQueue } from './createSdpAnswerQueue'
import { answerSdpOffer, applyRemoteSdpAnswer, sdpOfferKey, sendSdpOffer } from './sdpSteps'

/** An offer that the service has taken, and that the other side doesn't know by then, has been lost on its way. */
const LOST_AFTER_MS = 3000
/** Who is still without an answer then may not hear the service any more. Not both at once, or both would offer anew. */
const RENEW_AFTER_MS = { incoming: 4000, outgoing: 8000 }

/** The two devices agree, through the service, on what is sent. Either may offer; the first offer is the caller's. */
export function startSignalling(
  call: Call,
  connection: RTCPeerConnection,
  flushIceCandidates: () => Promise<void>,
) {
  const isCurrent = () => !call.isOver
  const callId = call.callId!
  /** The first offer has been answered: from now on the line may be changed. */
  let negotiationReady = false
  /** When the own offer counts as lost. */
  let lostFrom = Infinity
  /** The other's answer is being used. Until that is done their next offer would count as a collision. */
  let answered = Promise.resolve()

  const send = async (description: RTCSessionDescriptionInit) =>
    accepted(await apiService.sendCallDescription(callId, description, { signal: call.signal }))
  async function sendOffer(_: string, offer: RTCSessionDescriptionInit) {
    lostFrom = Infinity
    await send(offer)
    lostFrom = performance.now() + LOST_AFTER_MS
    if (negotiationReady) void renewUnlessAnswered()
  }

  /**
   * Whoever goes from Wi-Fi to a mobile network can still tell the service something, but hears nothing from it. Who only
   * turns the camera on may wait until the way is lost as well.
   */
  async function renewUnlessAnswered() {
    const mine = lostFrom
    const isOpen = () => !call.isOver && connection.signalingState === 'have-local-offer' && mine === lostFrom
    do await pause(RENEW_AFTER_MS[call.direction], call.signal)
    while (isOpen() && call.state.callStatus === 'connected')
    if (isOpen()) wsService.renew()
  }

  const answers = createSdpAnswerQueue({
    isCurrent,
    executeAnswer: (offer: RTCSessionDescriptionInit) =>
      answerSdpOffer({ connection, offer, flushIceCandidates, sendAnswer: send, isCurrent }),
    onStateChange: () => negotiation.signalingStateChanged(),
  })
  const negotiation = createOfferNegotiationCoordinator({
    // Until the own answer has gone out, the other side would take an offer for a collision.
    getPeerConnection: () => (answers.state.running ? null : connection),
    getCallId: () => callId,
    sendOffer,
    onError: failure => logger.warn('SDP offer negotiation failed:', failure),
  })
  call.whenOver(() => {
    negotiation.clear()
    answers.clear()
  })

  /** Both have offered at once: who was called gives way. They offer first only if the first offer never came. */
  function isOwnOfferFirst() {
    if (call.direction === 'incoming' || !negotiationReady) return false
    const isMade = connection.signalingState === 'have-local-offer'
    return isMade ? performance.now() < lostFrom : negotiation.isOffering
  }

  async function answerRemoteOffer(offer: RTCSessionDescriptionInit) {
    negotiation.localOfferRolledBack()
    await answers.enqueue({ scopeKey: callId, offerKey: sdpOfferKey(offer), payload: offer })
    negotiationReady = true
  }

  listen(connection, 'signalingstatechange', negotiation.signalingStateChanged)
  listen(connection, 'negotiationneeded', () => {
    if (negotiationReady) void negotiation.request({ key: 'local-media-change' })
  })
  // An answer that was told while the live connection was away has never come.
  useSocketEvents({
    'socket:connected': () => {
      if (connection.signalingState === 'have-local-offer')
        void send(connection.localDescription!).catch(() => {})
    },
  })

  async function useAnswer(answer: RTCSessionDescriptionInit) {
    try {
      if (!(await applyRemoteSdpAnswer({ connection, answer, flushIceCandidates, isCurrent }))) return
      negotiationReady = true
      negotiation.answerApplied()
    } catch (failure) {
      logger.warn('Failed to apply remote answer:', failure)
    }
  }

  return {
    negotiate: negotiation.request,
    sendInitialOffer: () => sendSdpOffer({ connection, callId, sendOffer, isCurrent }),
    answerRemoteOffer,

    async handleRemoteOffer(offer: RTCSessionDescriptionInit) {
      await answered
      if (isOwnOfferFirst()) return
      await answerRemoteOffer(offer).catch(failure => logger.warn('Failed to answer remote offer:', failure))
    },
    handleRemoteAnswer: (answer: RTCSessionDescriptionInit) => (answered = useAnswer(answer)),
  }
}
