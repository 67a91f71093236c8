import { listen } from '@/lib/listen'
import { pause } from '@/lib/pause'
import { singleFlight } from '@/lib/singleFlight'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import type { Call } from '../call'
import { endLostCall } from '../setup/outcome'
import { ensureSocketConnected } from './ensureSocketConnected'
import { iceServersOrFallback, preloadIceServers } from './iceServers'

/** How long a lost way may take to come back, and how long one that the browser has given up. */
const PATIENCE_MS = { disconnected: 30_000, failed: 15_000 }
const NEXT_TRY_MS = 1000
const RENEW_WITHIN_MS = 2000

export const isConnected = ({ iceConnectionState }: RTCPeerConnection) =>
  iceConnectionState === 'connected' || iceConnectionState === 'completed'

/** Watches over the way between the two devices: says when it is lost, looks for another, and ends the call without one. */
export function keepConnected(call: Call, peer: RTCPeerConnection) {
  const { state, connection } = call
  let deadline = Infinity
  let ending: ReturnType<typeof setTimeout>

  const terminateDisconnectedCall = () => isConnected(peer) || endLostCall(call, 'error')

  /** Never later than was said before: a way that comes and goes gives no new time. */
  function endWithin(ms: number) {
    const until = performance.now() + ms
    if (until >= deadline) return
    deadline = until
    clearTimeout(ending)
    ending = setTimeout(terminateDisconnectedCall, ms)
  }

  function settle() {
    deadline = Infinity
    clearTimeout(ending)
    if (!state.hasConnected) startCallDurationTimer(call)
    // Until the other has agreed to another way, the old one may look open and carry only one of the voices.
    const isSought = state.callStatus === 'reconnecting' && peer.signalingState === 'have-local-offer'
    if (!isSought) state.callStatus = 'connected'
  }

  /** The password for the service's relay may have ended since the call began. */
  async function renewServers() {
    await Promise.race([preloadIceServers(), pause(RENEW_WITHIN_MS, call.signal)])
    const iceServers = iceServersOrFallback(null)
    // The relay may have come with the call alone: then the line keeps it.
    if (call.isOver || !iceServers.some(({ credential }) => credential)) return
    try {
      peer.setConfiguration({ iceServers })
    } catch (failure) {
      // Some browsers can't. Another way may be found all the same.
      logger.warn('The line keeps its ICE servers:', failure)
    }
  }

  /** Without the service, which also carries the other's answer, a try fails at once. So one is not enough. */
  const seekAnotherWay = singleFlight(async () => {
    async function agree() {
      if (!(await ensureSocketConnected())) return false
      await renewServers()
      return connection.negotiate({ key: 'ice-restart', iceRestart: true })
    }
    while (!call.isOver && !isConnected(peer) && !(await agree())) await pause(NEXT_TRY_MS, call.signal)
  })

  listen(peer, 'iceconnectionstatechange', () => {
    const { iceConnectionState } = peer
    if (isConnected(peer)) settle()
    if (iceConnectionState !== 'disconnected' && iceConnectionState !== 'failed') return
    if (state.callStatus === 'connected') state.callStatus = 'reconnecting'
    endWithin(PATIENCE_MS[iceConnectionState])
    void seekAnotherWay()
  })
  listen(peer, 'signalingstatechange', () => isConnected(peer) && settle())
  // What the other side has told meanwhile has never come: its ways, or even the first offer.
  useSocketEvents({
    'socket:connected': () => {
      const isAnswered = call.direction === 'incoming' || peer.remoteDescription
      if (isAnswered && !isConnected(peer)) void seekAnotherWay()
    },
  })
  call.whenOver(() => clearTimeout(ending))
}

/** Counts on while the way is lost. */
function startCallDurationTimer({ state, whenOver }: Call) {
  const since = performance.now()
  const timer = setInterval(() => (state.callDuration = Math.floor((performance.now() - since) / 1000)), 1000)
  whenOver(() => clearInterval(timer))
}
