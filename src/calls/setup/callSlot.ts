import { shallowRef } from 'vue'
import { useAuthStore } from '@/server/auth/authStore'
import { createCall, type AccountSession, type Call, type CallDirection, type NewCall } from '../call'

interface Wanted {
  callId?: string
  direction?: CallDirection
  /** Only a call that the service knows. */
  requireBound?: boolean
}

/** Gives the page its one call. As long as that isn't over, nobody gets another, whichever way it would come in. */
function createCallEstablishmentOwner({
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
    claim(wanted: NewCall): Call | null {
      if (getCurrent() || !isAccountSessionCurrent(wanted.accountSession)) return null
      const call = createCall(wanted)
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

/** The page's one call. */
export const callSlot = createCallEstablishmentOwner({
  // The id of the account may become known only after its sign-in.
  isAccountSessionCurrent({ generation, accountId }) {
    const now = useAuthStore().captureAuthSession()
    const isSameAccount = !accountId || !now.accountId || now.accountId === accountId
    return now.generation === generation && isSameAccount
  },
})
