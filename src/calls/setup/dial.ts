import { generateUuidV4 } from '@/lib/generateUuidV4'
import { apiService } from '@/server/api/apiService'
import type { CallOptions } from '@/shell/root/windowEntries'
import type { Call } from '../call'
import { whatBecameOf } from '../callNews'
import { readCreatedCall } from '../contracts'
import { onPhone } from '../phone/onPhone'
import { startRingback } from '../sounds/alerts'
import { prepareDevices } from './prepareDevices'
import { hearEnd } from './loseCall'
import { hearAcceptance, limitRinging } from './ringing'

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
  const news = whatBecameOf(callId)
  if (news === 'ended') void hearEnd(call, 'rejected')
  call.signal.throwIfAborted()
  if (news === 'accepted') hearAcceptance(call)
  else limitRinging(call)

  await call.during(onPhone(screen => screen.protect(call, 'outgoing')))
  connection.setupPeerConnection(iceServers)
  await connection.sendInitialOffer()
}
