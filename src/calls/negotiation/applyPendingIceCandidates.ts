export interface PendingCandidate {
  callId: string
  candidate: RTCIceCandidateInit
}

interface Options {
  candidates: readonly PendingCandidate[]
  peerConnection: RTCPeerConnection
  activeCallId: string | null
  onCandidateError?: (failure: unknown, entry: PendingCandidate) => void
}

/** Gives the connection the other side's addresses that came too early for it. What it still can't take remains. */
export async function applyPendingIceCandidates({
  candidates,
  peerConnection,
  activeCallId,
  onCandidateError = () => {},
}: Options) {
  if (!peerConnection.remoteDescription || !activeCallId)
    return { applied: 0, ignored: 0, remaining: [...candidates] }

  const ours = candidates.filter(({ callId }) => callId === activeCallId)
  const remaining: PendingCandidate[] = []
  for (const entry of ours) {
    try {
      await peerConnection.addIceCandidate(entry.candidate)
    } catch (failure) {
      remaining.push(entry)
      onCandidateError(failure, entry)
    }
  }
  return { applied: ours.length - remaining.length, ignored: candidates.length - ours.length, remaining }
}
