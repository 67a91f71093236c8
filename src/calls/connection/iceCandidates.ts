import { createSerialQueue } from '@/lib/createSerialQueue'
import { listen } from '@/lib/listen'
import { pause } from '@/lib/pause'
import { apiService } from '@/server/api/apiService'
import { isRetryableStatus, statusOf } from '@/server/api/requestErrors'
import { logger } from '@/server/logger'
import type { Call } from '../call'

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

interface DroppedCandidate {
  callId: string
  candidate: RTCIceCandidateInit
  attempts: number
  reason: 'capacity' | 'retry_exhausted' | 'permanent_error'
  error?: unknown
}

interface OutboxOptions {
  sendCandidate: (
    callId: string,
    candidate: RTCIceCandidateInit,
    options: { signal: AbortSignal },
  ) => Promise<unknown>
  maxEntries?: number
  /** In milliseconds, one for each repetition. */
  retryDelays?: readonly number[]
  onDrop?: (dropped: DroppedCandidate) => void
}

const isRetryableCallRequestError = (failure: unknown) => isRetryableStatus(statusOf(failure))

/** Tells the other side, in order and each once, under which addresses this device can be reached. */
export function createIceCandidateOutbox({
  sendCandidate,
  maxEntries = 128,
  retryDelays = [250, 1000, 2500],
  onDrop = () => {},
}: OutboxOptions) {
  const openBox = (callId: string | null) => ({
    callId,
    known: new Set<string>(),
    waiting: 0,
    inTurn: createSerialQueue(),
    over: new AbortController(),
  })
  let box = openBox(null)
  let isDisposed = false

  async function deliver(callId: string, candidate: RTCIceCandidateInit, signal: AbortSignal) {
    for (let attempts = 1; !signal.aborted; attempts++) {
      try {
        return await sendCandidate(callId, candidate, { signal })
      } catch (error) {
        if (signal.aborted) return
        const isRetryable = isRetryableCallRequestError(error)
        const delay = retryDelays[attempts - 1]
        if (!isRetryable || delay === undefined) {
          const reason = isRetryable ? 'retry_exhausted' : 'permanent_error'
          return onDrop({ callId, candidate, attempts, reason, error })
        }
        await pause(delay, signal)
      }
    }
  }

  function clear() {
    box.over.abort()
    box = openBox(null)
  }

  return {
    /** Whether it will be sent. */
    enqueue(callId: string | null, gathered: RTCIceCandidate | RTCIceCandidateInit): boolean {
      const candidate = 'toJSON' in gathered ? gathered.toJSON() : gathered
      if (isDisposed || !callId || !candidate.candidate) return false
      if (callId !== box.callId) {
        clear()
        box.callId = callId
      }
      const { known, inTurn, over } = box
      const { sdpMid = null, sdpMLineIndex = null, usernameFragment = null } = candidate
      const key = JSON.stringify([candidate.candidate, sdpMid, sdpMLineIndex, usernameFragment])
      if (known.has(key)) return false
      if (box.waiting >= maxEntries) {
        onDrop({ callId, candidate, attempts: 0, reason: 'capacity' })
        return false
      }
      known.add(key)
      const mine = box
      mine.waiting++
      void inTurn(() => deliver(callId, candidate, over.signal)).finally(() => mine.waiting--)
      return true
    },
    /** Forgets everything, also what is just being sent. */
    clear,
    dispose() {
      isDisposed = true
      clear()
    },
    get size() {
      return box.waiting
    },
  }
}

interface PendingCandidate {
  callId: string
  candidate: RTCIceCandidateInit
}

interface PendingCandidates {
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
}: PendingCandidates) {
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
