import { createSerialQueue } from '@/lib/createSerialQueue'
import { pause } from '@/lib/pause'
import { isWorthRepeating, statusOf } from '@/server/api/requestErrors'

export interface DroppedCandidate {
  callId: string
  candidate: RTCIceCandidateInit
  attempts: number
  reason: 'capacity' | 'retry_exhausted' | 'permanent_error'
  error?: unknown
}

interface Options {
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

const isRetryableCallRequestError = (failure: unknown) => isWorthRepeating(statusOf(failure))

/** Tells the other side, in order and each once, under which addresses this device can be reached. */
export function createIceCandidateOutbox({
  sendCandidate,
  maxEntries = 128,
  retryDelays = [250, 1000, 2500],
  onDrop = () => {},
}: Options) {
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
