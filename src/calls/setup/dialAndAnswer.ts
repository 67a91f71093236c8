import { generateUuidV4 } from '@/lib/generateUuidV4'
import { apiService } from '@/server/api/apiService'
import { isUnanswered, statusOf } from '@/server/api/requestErrors'
import type { CallOptions } from '@/shell/root/windowEntries'
import type { Call } from '../call'
import { callOutcomeOf } from '../callOutcomes'
import { captureLocalMedia } from '../camera/captureLocalMedia'
import { readAcceptedCall, readCreatedCall } from '../contracts'
import { withPhoneScreen } from '../phone/withPhoneScreen'
import { startRingback } from '../sounds/alerts'
import {
  askWhileRinging,
  handleCallAcceptance,
  handleCallEnd,
  limitConnecting,
  limitRinging,
} from './outcome'

/** All that has to work on this side before the service hears of the call, or of its answer. */
async function prepareDevices(call: Call) {
  await call.during(withPhoneScreen(screen => screen.keepAppRunning(call, call.direction)))
  const outputs = call.state.canChooseOutput && (await call.during(import('../sounds/callAudio')))
  if (outputs) await call.during(outputs.startCallAudioSession(call))
  await captureLocalMedia(call)
  if (outputs) await call.during(outputs.settleInitialAudioRoute(call))
}

/** From the press until it rings at the other end, and the line is offered. Rejects when the call ends before. */
export async function dial(
  call: Call,
  targetUserId: string,
  { chatId = null, helpRequestId = null }: CallOptions = {},
) {
  const { state, connection } = call
  startRingback(call)
  await prepareDevices(call)

  /** The reply is awaited also after the end: the other person must not go on ringing. */
  async function create() {
    const wanted = { targetUserId, callType: state.callType, chatId, helpRequestId }
    const created = readCreatedCall(await apiService.initiateCall(wanted, generateUuidV4()))
    call.establish(created.callId)
    return created
  }
  const { callId, callee, iceServers } = await call.during(create())

  state.remoteParty = callee ?? state.remoteParty
  // The other person may have been faster than the reply.
  const outcome = callOutcomeOf(callId)
  if (outcome === 'ended') void handleCallEnd(call, 'rejected')
  call.signal.throwIfAborted()
  if (outcome === 'accepted') handleCallAcceptance(call)
  else limitRinging(call)
  void askWhileRinging(call)

  await call.during(withPhoneScreen(screen => screen.keepAppRunning(call, 'outgoing')))
  connection.setupPeerConnection(iceServers)
  await connection.sendInitialOffer()
}

/** From the press until the caller's offer is answered. Rejects when the call ends before. */
export async function answer(call: Call) {
  const { state, connection } = call
  await call.during(withPhoneScreen(screen => screen.answer(call)))
  await prepareDevices(call)

  /** The reply is awaited also after the end: the caller must not be left in the call. */
  async function accept() {
    const callId = call.callId!
    try {
      const taken = readAcceptedCall(await apiService.acceptCall(callId, generateUuidV4()))
      call.establish(callId)
      limitConnecting(call)
      return taken
    } catch (failure) {
      if (callOutcomeOf(callId) === 'accepted') {
        // Where every reply has been lost, the caller waits for this page; else another window was faster.
        if (isUnanswered(failure)) call.establish(callId)
        else if (statusOf(failure)) call.end()
      }
      throw failure
    }
  }
  const { caller, iceServers, offer, iceCandidates } = await call.during(accept())

  // Without a wait from here to the connection: an offer that came in between would be lost.
  state.remoteParty = caller ?? state.remoteParty
  state.isOffered = false
  connection.setupPeerConnection(iceServers)
  await connection.answerFirstOffer(offer, iceCandidates as RTCIceCandidateInit[])
}
