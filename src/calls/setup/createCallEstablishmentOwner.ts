import { shallowRef } from 'vue'
import { createCall, type AccountSession, type Call, type Direction } from '../call'
import type { CallState } from '../callState'

interface Claim {
  accountSession: AccountSession
  direction: Direction
  callId?: string
  state: CallState
}

interface Wanted {
  callId?: string
  direction?: Direction
  /** Only a call that the service knows. */
  requireBound?: boolean
}

/** Gives the page its one call. As long as that isn't over, nobody gets another, whichever way it would come in. */
export function createCallEstablishmentOwner({
  isAccountSessionCurrent = () => true,
}: { isAccountSessionCurrent?: (session: AccountSession) => boolean } = {}) {
  const held = shallowRef<Call | null>(null)

  /** The call that is on, or null. */
  function getCurrent({ callId, direction, requireBound }: Wanted = {}): Call | null {
    const call = held.value
    if (!call) return null
    const { accountGeneration: generation, accountId } = call
    if (!isAccountSessionCurrent({ generation, accountId })) {
      call.end()
      return null
    }
    const isWanted =
      (!direction || call.direction === direction) &&
      (!requireBound || call.callId !== null) &&
      (callId === undefined || callId === call.callId)
    return isWanted ? call : null
  }

  return {
    /** Null while another call is on. */
    claim({ accountSession, state, ...known }: Claim): Call | null {
      if (getCurrent() || !isAccountSessionCurrent(accountSession)) return null
      const call = createCall({ session: accountSession, state, ...known })
      call.whenOver(() => (held.value = null))
      return (held.value = call)
    },
    getCurrent,
    /** Ends the call without a word to the service. */
    invalidate: () => held.value?.end(),
    /** May be watched. */
    get state() {
      return held.value
    },
  }
}
