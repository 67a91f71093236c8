import { generateUuidV4 } from '@/lib/generateUuidV4'
import { apiService } from '@/server/api/apiService'
import { isUnanswered, statusOf } from '@/server/api/requestErrors'
import type { Call } from '../call'
import { whatBecameOf } from '../callNews'
import { readAcceptedCall } from '../contracts'
import { onPhone } from '../phone/onPhone'
import { limitConnecting } from './loseCall'
import { prepareDevices } from './prepareDevices'

/** From the press until the caller's offer is answered. Rejects when the call ends before. */
export async function answer(call: Call) {
  const { state, connection } = call
  await call.during(onPhone(screen => screen.answer(call)))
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
      if (whatBecameOf(callId) === 'accepted') {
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
