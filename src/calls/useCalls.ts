import { computed, onScopeDispose } from 'vue'
import { isNativeShell } from '@/lib/nativeShell'
import { useAuthStore } from '@/server/auth/authStore'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import { useToast } from '@/shell/toasts/useToast'
import type { Call, Direction } from './call'
import { createCallState, defaultCallMediaPreferences, type CallType, type Party } from './callState'
import { handleRemoteMediaChange } from './camera/controls'
import { ensureSocketConnected } from './connection/ensureSocketConnected'
import { callIdOf, candidateOf, descriptionOf, type IncomingCall } from './contracts'
import { hasEnded, rememberEndedCall } from './endedCalls'
import { answer } from './setup/answer'
import { callFailureMessage } from './setup/callFailureMessage'
import { dial } from './setup/dial'
import { callOwner } from './setup/owners'
import { startIncomingAlert } from './sounds/alerts'

interface CallOptions {
  chatId?: string | null
  helpRequestId?: string | null
}

/** The page's one call, from whichever side it comes: it rings or is dialled, is answered, and ends. */
export function useCalls() {
  const auth = useAuthStore()
  const toast = useToast()
  const call = computed(() => callOwner.state)

  function begin(
    direction: Direction,
    callType: CallType,
    party: Party | null,
    callId?: string,
  ): Call | null {
    const preferences = defaultCallMediaPreferences(auth.user)
    const state = createCallState(callType, party, preferences, isNativeShell())
    const claimed = callOwner.claim({ accountSession: auth.captureAuthSession(), direction, callId, state })
    claimed?.whenOver(() => claimed.callId && rememberEndedCall(claimed.callId))
    return claimed
  }

  function admitIncomingCall({ callId, caller, callType }: IncomingCall): boolean {
    const offered = hasEnded(callId) ? null : begin('incoming', callType, caller, callId)
    if (!offered) return false
    offered.state.isOffered = true
    startIncomingAlert(offered)
    return true
  }

  async function isReachable() {
    const isConnected = await ensureSocketConnected()
    if (!isConnected) toast.error('Проверьте интернет и повторите', 'Нет соединения с сервером звонков')
    return isConnected
  }

  function fail(failed: Call, failure: unknown) {
    logger.error('A call could not begin:', failure)
    const { direction, state } = failed
    const title = direction === 'incoming' ? 'Звонок не принят' : 'Звонок не начат'
    toast.error(callFailureMessage(failure, { callType: state.callType, direction }), title)
  }

  async function initiateCall(targetUserId: string, callType: CallType = 'audio', options: CallOptions = {}) {
    const dialled = begin('outgoing', callType, null)
    if (!dialled) return false
    try {
      if (await dialled.during(isReachable())) {
        await dial(dialled, { targetUserId, ...options })
        return true
      }
      dialled.end()
    } catch (failure) {
      if (!dialled.isOver) {
        dialled.end('error')
        fail(dialled, failure)
      }
    }
    return false
  }

  async function answerIncomingCall() {
    const offered = callOwner.getCurrent({ direction: 'incoming' })
    if (!offered?.state.isOffered || offered.state.callStatus !== 'idle') return false
    let isAccepted = false
    try {
      if (!(await offered.during(isReachable()))) return false
      await answer(offered, () => (isAccepted = true))
      return true
    } catch (failure) {
      if (!offered.isOver) {
        offered.end(isAccepted ? 'error' : undefined)
        fail(offered, failure)
      }
      return false
    }
  }

  /** The current call, if that is the one the event is about. */
  const about = (event: unknown) => {
    const callId = callIdOf(event)
    return callId ? callOwner.getCurrent({ callId }) : null
  }
  const end = (event: unknown) => about(event)?.end()

  useSocketEvents({
    'call:accepted': event => {
      const accepted = about(event)
      if (accepted?.direction === 'outgoing' && accepted.state.callStatus === 'ringing')
        accepted.state.callStatus = 'connecting'
      // Answered in another window.
      if (accepted?.state.isOffered && accepted.state.callStatus === 'idle') accepted.end()
    },
    'call:ended': end,
    'call:timeout': end,
    'call:offer': event => {
      const offer = descriptionOf(event)
      if (offer) void about(event)?.connection.handleRemoteOffer(offer)
    },
    'call:answer': event => {
      const reply = descriptionOf(event)
      if (reply) void about(event)?.connection.handleRemoteAnswer(reply)
    },
    'call:ice-candidate': event => {
      const candidate = candidateOf(event)
      if (candidate) void about(event)?.connection.handleRemoteIceCandidate(candidate as RTCIceCandidateInit)
    },
    'call:media-change': event => {
      const changed = about(event)
      if (changed) void handleRemoteMediaChange(changed, event)
    },
  })

  onScopeDispose(auth.onAuthSessionInvalidated(() => callOwner.invalidate()))
  onScopeDispose(() => callOwner.state?.end('error'))

  return {
    call,
    admitIncomingCall,
    initiateCall,
    answerIncomingCall,
    declineIncomingCall: () => callOwner.getCurrent({ direction: 'incoming' })?.end('rejected'),
    endActiveCall: () => callOwner.getCurrent()?.end('ended'),
  }
}
