import { generateUuidV4 } from '@/lib/generateUuidV4'
import { apiService } from '@/server/api/apiService'
import type { Call } from '../call'
import { captureLocalMedia } from '../camera/captureLocalMedia'
import { readCreatedCall } from '../contracts'
import { hasEnded } from '../endedCalls'
import { startActiveCallForeground } from '../phone/foreground'
import { watchQuality } from '../quality/watchQuality'
import { startRingback } from '../sounds/alerts'
import { openCallAudio, settleInitialAudioRoute } from '../sounds/callAudio'

export interface Dialled {
  targetUserId: string
  chatId?: string | null
  helpRequestId?: string | null
}

/** From the press until it rings at the other end, and the line is offered. Rejects when the call ends before. */
export async function dial(call: Call, { targetUserId, chatId = null, helpRequestId = null }: Dialled) {
  const { state, connection } = call
  state.callStatus = 'ringing'
  startRingback(call)

  await call.during(startActiveCallForeground(call, 'outgoing'))
  await call.during(openCallAudio(call))
  await captureLocalMedia(call)
  await call.during(settleInitialAudioRoute(call))

  /** The reply is awaited also after the end: the other person must not go on ringing. */
  async function create() {
    const wanted = { targetUserId, callType: state.callType, chatId, helpRequestId }
    const created = readCreatedCall(await apiService.initiateCall(wanted, generateUuidV4()))
    call.establish(created.callId)
    return created
  }
  const { callId, callee, iceServers } = await call.during(create())
  if (hasEnded(callId)) call.end()
  call.signal.throwIfAborted()

  state.remoteParty = callee ?? null
  await call.during(startActiveCallForeground(call, 'outgoing'))
  connection.setupPeerConnection(iceServers)
  watchQuality(call)
  await connection.sendInitialOffer()
}
