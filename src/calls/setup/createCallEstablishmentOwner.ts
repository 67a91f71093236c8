import { shallowRef } from 'vue'
import { createCall, type AccountSession, type Call, type Direction } from '../call'
import type { CallState } from '../callState'

interface Claim {
  accountSession: AccountSession
  direction: Direction
  callId?: string | null
  state: CallState
}

interface Wanted {
  callId?: string | null
  direction?: Direction
  /** Only a call that the service knows. */
  requireBound?: boolean
}

/** Gives the page its one call. As long as that isn't over, nobody gets another, whichever way it would come in. */
export function createCallEstablishmentOwner({
  isAccountSessionCurrent = () => true,
}: { isAccountSessionCurrent?: (session: AccountSession) => boolean } = {}) {
  const held = shallowRef<Call | null>(null)

  const isAllowed = ({ accountGeneration: generation, accountId }: Call) =>
    isAccountSessionCurrent({ generation, accountId })

  /** The call that is on, or null. */
  function current(): Call | null {
    const call = held.value
    if (call && !isAllowed(call)) call.end()
    return held.value
  }

  const fits = (call: Call, { callId, direction, requireBound }: Wanted) =>
    (!direction || call.direction === direction) &&
    (!requireBound || call.callId !== null) &&
    (callId === undefined || (callId !== null && callId.trim() === call.callId))

  return {
    claim({ accountSession, direction, callId, state }: Claim): Call | null {
      if (current() || !isAccountSessionCurrent(accountSession)) return null
      if (callId !== undefined && !callId?.trim()) return null
      const call = createCall({ session: accountSession, direction, callId: callId?.trim(), state })
      call.whenOver(() => (held.value = null))
      return (held.value = call)
    },
    isCurrent: (call: Call, wanted: Wanted = {}) => call === current() && fits(call, wanted),
    getCurrent(wanted: Wanted = {}): Call | null {
      const call = current()
      return call && fits(call, wanted) ? call : null
    },
    /** Ends the call without a word to the service. */
    invalidate(): boolean {
      const call = held.value
      call?.end()
      return call !== null
    },
    /** May be watched. */
    get state() {
      return held.value
    },
  }
}
