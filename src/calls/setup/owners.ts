import { useAuthStore } from '@/server/auth/authStore'
import type { AccountSession, Call } from '../call'
import { createActiveCallControlOwner, type ControlContext } from './createActiveCallControlOwner'
import { createCallEstablishmentOwner } from './createCallEstablishmentOwner'

function isAccountSessionCurrent({ generation, accountId }: AccountSession) {
  const now = useAuthStore().captureAuthSession()
  return now.generation === generation && now.accountId === accountId
}

/** Who has the page's one call. */
export const callOwner = createCallEstablishmentOwner({ isAccountSessionCurrent })

export const callControls = createActiveCallControlOwner({
  isCallOwnerCurrent: (call, callId) => callOwner.isCurrent(call, { callId }),
})

export const runCallControlLane = <Result>(
  call: Call,
  lane: 'video' | 'audio-route',
  operation: (context: ControlContext) => Promise<Result>,
) => callControls.enqueue({ lane, callId: call.callId, ownerReceipt: call }, operation)
