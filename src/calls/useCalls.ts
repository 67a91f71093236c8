import { computed, onScopeDispose } from 'vue'
import { useOwnSettings } from '@/accounts/ownSettings'
import { listen } from '@/lib/listen'
import { hasNativePlugin } from '@/lib/nativeShell'
import { apiService } from '@/server/api/apiService'
import { statusOf } from '@/server/api/requestErrors'
import { useAuthStore } from '@/server/auth/authStore'
import { readUser } from '@/server/auth/sessionCheck'
import { logger } from '@/server/logger'
import type { CallOptions } from '@/shell/root/windowEntries'
import type { Call, CallDirection } from './call'
import { callOutcomeOf, clearCallOutcome, recordCallOutcome } from './callOutcomes'
import { createCallState, defaultCallMediaPreferences, type CallType } from './callState'
import { applyPreferences } from './camera/localTracks'
import { ensureSocketConnected } from './connection/ensureSocketConnected'
import { preloadIceServers } from './connection/iceServers'
import type { CallParty, IncomingCall } from './contracts'
import { withPhoneScreen } from './phone/withPhoneScreen'
import { tellFailure } from './setup/callFailure'
import { callSlot } from './setup/callSlot'
import { answer, dial } from './setup/dialAndAnswer'
import { isRinging, limitConnecting, limitRinging, refreshCallStatus } from './setup/outcome'
import { tellUnreachable } from './setup/tellUnreachable'
import { silenceOtherSounds, startIncomingAlert } from './sounds/alerts'
import { useCallEvents } from './useCallEvents'

/** The page's one call, from whichever side it comes: it rings or is dialled, is answered, and ends. */
export function useCalls(findIncomingCall: () => Promise<boolean>) {
  const auth = useAuthStore()
  const settings = useOwnSettings()

  /** Null while there is another call. */
  function begin(direction: CallDirection, callType: CallType, party: CallParty | null, callId?: string) {
    const preferences = defaultCallMediaPreferences(settings.shown)
    // That of the microphone is about answering: whoever calls wants to be heard.
    if (direction === 'outgoing') preferences.muted = false
    const state = createCallState(callType, party, preferences, hasNativePlugin('AudioSession'))
    const begun = callSlot.claim({ accountSession: auth.captureAuthSession(), direction, callId, state })
    if (!begun) return null
    begun.whenOver(() => begun.callId && recordCallOutcome(begun.callId, 'ended'))
    silenceOtherSounds(begun)
    // Anew for each call: a relay's password doesn't last.
    void preloadIceServers()
    void withPhoneScreen(screen => screen.follow(begun))
    return begun
  }

  /** Who has turned their camera off on another device doesn't want to be seen from this one; nothing tells it live. */
  async function askWhatIsOff({ state }: Call) {
    // What has been off from the start is no news, and may have been turned on by hand since.
    const { isMuted, isCameraOff } = state
    const { muted, cameraOff } = defaultCallMediaPreferences(readUser(await apiService.getMe()))
    // In the talk they see themselves, and may have chosen anew.
    if (state.hasConnected) return
    state.isMuted ||= muted && !isMuted
    state.isCameraOff ||= cameraOff && !isCameraOff
    applyPreferences(state)
  }

  /** Null during another call, and once it is accepted or over. */
  function receive({ callId, caller, callType }: IncomingCall, lastsMs?: number) {
    const call = callOutcomeOf(callId) ? null : begin('incoming', callType, caller, callId)
    if (!call) return null
    limitRinging(call, lastsMs)
    askWhatIsOff(call).catch(() => {}) // what this device knows holds
    return call
  }

  /** Somebody calls, and may be announced in several ways. Whether the person has the call before them. */
  function admitIncomingCall(incoming: IncomingCall, lastsMs?: number): boolean {
    if (callSlot.getCurrent({ callId: incoming.callId })) return true
    const offered = receive(incoming, lastsMs)
    if (!offered) return false
    offered.state.isOffered = true
    void startIncomingAlert(offered)
    return true
  }

  /** A push message may be late, and its notification is tapped whenever somebody finds it. */
  function admitPushedCall(incoming: IncomingCall) {
    const isAdmitted = admitIncomingCall(incoming)
    const call = callSlot.getCurrent({ callId: incoming.callId })
    if (call) void refreshCallStatus(call)
    return isAdmitted
  }

  async function isReachable(call: Call) {
    const isConnected = await ensureSocketConnected()
    if (!isConnected && !call.isOver) tellUnreachable()
    return isConnected && !call.isOver
  }

  /** What fails ends the call; what comes after its end concerns nobody. */
  async function fail(call: Call, failure: unknown) {
    const { isOver, callId } = call
    const isStillOffered = !isOver && call.direction === 'incoming' && !callOutcomeOf(callId!)
    call.end('error')
    // The other person goes on calling: who allows the microphone now can still answer.
    if (isStillOffered) clearCallOutcome(callId!)
    // Somebody may have called meanwhile. The service refuses who calls just that person: they are to talk instead.
    const search = call.direction === 'outgoing' && findIncomingCall()
    if (isOver) return
    logger.warn('A call could not begin:', failure)
    if (statusOf(failure)) await search
    if (!callSlot.getCurrent()) tellFailure(call, failure)
  }

  /** Whether the call has got through. */
  async function hasBegun(call: Call, setup: Promise<void>) {
    try {
      await setup
      return true
    } catch (failure) {
      // They hear each other: only the word that the service has passed it on was lost.
      if (!call.isOver && call.state.hasConnected) return true
      await fail(call, failure)
      return false
    }
  }

  async function initiateCall(targetUserId: string, callType: CallType = 'audio', options?: CallOptions) {
    const call = begin('outgoing', callType, options?.callee ?? null)
    if (!call) return false
    call.state.callStatus = 'ringing'
    if (await isReachable(call)) return hasBegun(call, dial(call, targetUserId, options))
    call.end()
    return false
  }

  async function take(call: Call) {
    if (!isRinging(call)) return false
    call.state.callStatus = 'connecting'
    if (await isReachable(call)) return hasBegun(call, answer(call))
    // It rings on, and may be answered again.
    Object.assign(call.state, { callStatus: 'idle', isOffered: true })
    limitRinging(call)
    return false
  }

  async function answerIncomingCall() {
    const call = callSlot.getCurrent({ direction: 'incoming' })
    return call ? take(call) : false
  }

  /** The person has answered on the phone's own screen. What that shows as taken can't ring on if this fails. */
  async function answerFromPhone(incoming: IncomingCall, isTaken: boolean) {
    const call = callSlot.getCurrent({ callId: incoming.callId }) ?? receive(incoming)
    if (!call) {
      const isHungUp = callOutcomeOf(incoming.callId) === 'ended'
      await withPhoneScreen(screen => screen.endCallOnPhone(incoming.callId, isTaken || isHungUp))
      return false
    }
    if (isTaken) {
      call.establish(incoming.callId)
      limitConnecting(call)
    }
    const isAnswered = await take(call)
    if (isTaken && isRinging(call)) call.end('error')
    return isAnswered
  }

  useCallEvents(findIncomingCall)
  onScopeDispose(auth.onAuthSessionInvalidated(() => callSlot.invalidate()))
  const leave = () => callSlot.state?.end('error')
  listen(window, 'pagehide', leave)
  onScopeDispose(leave)

  return {
    call: computed(() => callSlot.state),
    admitIncomingCall,
    admitPushedCall,
    answerFromPhone,
    initiateCall,
    answerIncomingCall,
  }
}
