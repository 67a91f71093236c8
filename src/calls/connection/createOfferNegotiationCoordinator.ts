interface Options {
  getPeerConnection: () => RTCPeerConnection | null
  getCallId: () => string | null
  sendOffer: (callId: string, offer: RTCSessionDescription) => Promise<unknown>
  onError?: (failure: unknown) => void
}

export interface NegotiationRequest {
  /** Requests with the same key share one outcome. */
  key?: string | null
  /** Looks for a new way between the two devices. */
  iceRestart?: boolean
  timeoutMs?: number
}

interface Waiting {
  key: string | null
  iceRestart: boolean
  outcome: Promise<boolean>
  settle: (isRenegotiated: boolean) => void
}

interface Negotiation {
  peer: RTCPeerConnection
  requests: Waiting[]
  /** The connection holds the offer, so the next answer is the one to it. */
  isOffered: boolean
}

/**
 * Agrees anew with the other side on what is sent and on the way it takes: one offer at a time, and only while no
 * other is open. What is asked for meanwhile goes together into the next one.
 */
export function createOfferNegotiationCoordinator({
  getPeerConnection,
  getCallId,
  sendOffer,
  onError = () => {},
}: Options) {
  let queue: Waiting[] = []
  let running: Negotiation | null = null

  const all = () => [...(running?.requests ?? []), ...queue]

  /** The connection does one thing after the other, so an offer that is just being set is taken back as well. */
  async function withdraw(peer: RTCPeerConnection) {
    if (peer.signalingState === 'have-remote-offer') return
    await peer.setLocalDescription({ type: 'rollback' }).catch(() => {})
  }

  function finish({ requests }: Negotiation, isRenegotiated: boolean) {
    running = null
    for (const request of requests) request.settle(isRenegotiated)
  }

  async function fail(negotiation: Negotiation) {
    finish(negotiation, false)
    await withdraw(negotiation.peer)
    startNext()
  }

  /** The other side's offer goes first. */
  function postpone({ requests }: Negotiation) {
    running = null
    queue = [...requests, ...queue]
    startNext()
  }

  async function negotiate(mine: Negotiation, callId: string) {
    const { peer, requests } = mine
    try {
      const offer = await peer.createOffer({ iceRestart: requests.some(request => request.iceRestart) })
      if (running !== mine) return
      if (peer.signalingState !== 'stable') return postpone(mine)
      await peer.setLocalDescription(offer)
      if (running !== mine) return
      mine.isOffered = true
      await sendOffer(callId, peer.localDescription!)
    } catch (failure) {
      if (running !== mine) return
      if (peer.signalingState === 'have-remote-offer') return postpone(mine)
      onError(failure)
      await fail(mine)
    }
  }

  function startNext() {
    const peer = getPeerConnection()
    const callId = getCallId()
    if (running || !queue.length || !callId || peer?.signalingState !== 'stable') return
    running = { peer, requests: queue, isOffered: false }
    queue = []
    void negotiate(running, callId)
  }

  function expire(request: Waiting) {
    if (running?.requests.includes(request)) return void fail(running)
    queue = queue.filter(other => other !== request)
    request.settle(false)
  }

  function createRequest(key: string | null, iceRestart: boolean, timeoutMs: number): Waiting {
    let resolve!: (isRenegotiated: boolean) => void
    const outcome = new Promise<boolean>(fulfil => (resolve = fulfil))
    const timer = setTimeout(() => expire(request), timeoutMs)
    function settle(isRenegotiated: boolean) {
      clearTimeout(timer)
      resolve(isRenegotiated)
    }
    const request = { key, iceRestart, outcome, settle }
    return request
  }

  return {
    /** Whether the other side has agreed; never rejects. */
    request({ key = null, iceRestart = false, timeoutMs = 20_000 }: NegotiationRequest = {}) {
      const same = all().find(request => key !== null && request.key === key)
      if (same) same.iceRestart ||= iceRestart
      else queue.push(createRequest(key, iceRestart, timeoutMs))
      const { outcome } = same ?? queue.at(-1)!
      startNext()
      return outcome
    },
    /** The connection has taken the other side's answer. True when that was the one waited for. */
    answerApplied(): boolean {
      const isDone = running?.isOffered && running.peer.signalingState === 'stable'
      if (isDone) finish(running!, true)
      startNext()
      return isDone ?? false
    },
    /** The own offer gives way to the other side's; what it was for is asked for again afterwards. */
    localOfferRolledBack(): boolean {
      if (!running) return false
      queue = [...running.requests, ...queue]
      running = null
      return true
    },
    signalingStateChanged: startNext,
    clear() {
      const requests = all()
      running = null
      queue = []
      for (const request of requests) request.settle(false)
    },
    /** An own offer is being made, or waits for its answer. */
    get isOffering() {
      return running !== null
    },
    get isBusy() {
      return running !== null || queue.length > 0
    },
    get isPending() {
      return queue.length > 0
    },
  }
}
