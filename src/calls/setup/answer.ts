import { generateUuidV4 } from '@/lib/generateUuidV4'
import { apiService } from '@/server/api/apiService'
import type { Call } from '../call'
import { captureLocalMedia } from '../camera/captureLocalMedia'
import { readAcceptedCall } from '../contracts'
import { startActiveCallForeground } from '../phone/foreground'
import { watchQuality } from '../quality/watchQuality'
import { openCallAudio, settleInitialAudioRoute } from '../sounds/callAudio'

/** From the press until the caller's offer is answered. Rejects when the call ends before. */
export async function answer(call: Call, accepted: () => void) {
  const { state, connection } = call
  state.callStatus = 'connecting'

  await call.during(startActiveCallForeground(call, 'incoming'))
  await call.during(openCallAudio(call))
  await captureLocalMedia(call)
  await call.during(settleInitialAudioRoute(call))

  /** The reply is awaited also after the end: the caller must not be left in the call. */
  async function accept() {
    const reply = readAcceptedCall(await apiService.acceptCall(call.callId!, generateUuidV4()))
    accepted()
    if (call.isOver) call.end('error')
    return reply
  }
  const { caller, iceServers, offer, iceCandidates } = await call.during(accept())

  // Without a wait from here to the connection: an offer that came in between would be lost.
  state.remoteParty = caller ?? state.remoteParty
  state.isOffered = false
  connection.setupPeerConnection(iceServers)
  watchQuality(call)
  await connection.answerFirstOffer(offer, iceCandidates as RTCIceCandidateInit[])
}
