import { listen } from '@/lib/listen'
import { apiService } from '@/server/api/apiService'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import { applyPendingIceCandidates, type PendingCandidate } from '../negotiation/applyPendingIceCandidates'
import { createIceCandidateOutbox } from '../negotiation/createIceCandidateOutbox'

/** The two devices tell each other under which addresses they can be reached. */
export function exchangeCandidates(call: Call, peerConnection: RTCPeerConnection) {
  const callId = call.callId!
  let pendingIceCandidates: PendingCandidate[] = []

  const outbox = createIceCandidateOutbox({
    sendCandidate: apiService.sendIceCandidate,
    onDrop: ({ reason, attempts }) => logger.warn('ICE candidate dropped:', reason, attempts),
  })
  call.whenOver(outbox.dispose)
  listen(peerConnection, 'icecandidate', ({ candidate }) => {
    if (candidate) outbox.enqueue(callId, candidate)
  })

  async function flushPendingIceCandidates() {
    const candidates = pendingIceCandidates
    pendingIceCandidates = []
    const { remaining } = await applyPendingIceCandidates({
      candidates,
      peerConnection,
      activeCallId: callId,
      onCandidateError: failure => logger.warn('ICE candidate refused:', failure),
    })
    pendingIceCandidates = [...remaining, ...pendingIceCandidates]
  }

  return {
    flushPendingIceCandidates,
    handleRemoteIceCandidate(candidate: RTCIceCandidateInit) {
      pendingIceCandidates.push({ callId, candidate })
      return flushPendingIceCandidates()
    },
  }
}
