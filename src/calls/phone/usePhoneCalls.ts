import { onScopeDispose } from 'vue'
import { listen } from '@/lib/listen'
import { withDeadline } from '@/lib/withDeadline'
import { callKit } from '@/phone/callKit'
import type { CallNews, PhoneCall } from '@/phone/callScreen'
import { logger } from '@/server/logger'
import { INCOMING_CALL_EVENT } from '@/shell/updates/criticalSession'
import { fetchCallStatus, recordCallOutcome } from '../callOutcomes'
import { readIncomingCall, type IncomingCall } from '../contracts'
import { endCallOnService } from '../setup/endCallOnService'

declare global {
  interface Window {
    /** Whoever plays a ringing tone before the page can leaves it here. */
    __incomingCallAudio?: HTMLAudioElement
  }
}

const PATIENCE_MS = 1000

/** What takes a call into the page; false when another is on, or when it is over. */
interface Entries {
  ring: (call: IncomingCall) => Promise<boolean>
  /** The call may be over for long. */
  ringPushed: (call: IncomingCall) => Promise<boolean>
  /** The person has answered on the phone's screen, which may show the call as taken already. */
  answer: (call: IncomingCall, isTaken: boolean) => Promise<boolean>
}

const asIncoming = ({ callId, callerId, callerName, callerAvatar, callType }: PhoneCall) =>
  readIncomingCall({
    callId,
    caller: { id: callerId, full_name: callerName, avatar_url: callerAvatar },
    callType,
  })

/** People find notifications of old calls, which must not ring. On a bad line nobody waits long for that answer. */
async function mayRing({ callId }: IncomingCall) {
  try {
    return (await withDeadline(PATIENCE_MS, signal => fetchCallStatus(callId, signal))) === 'ringing'
  } catch {
    return true
  }
}

/** Hears of calls that begin, or are declined, outside the page: on the phone's own screen, or with a push message. */
export function usePhoneCalls({ ring, ringPushed, answer }: Entries) {
  const onScreen = {
    async incoming(call: CallNews) {
      if (!(await ring(asIncoming(call)))) await callKit.dismissIncomingCall(call.callId)
    },
    async answered(call: CallNews) {
      await answer(asIncoming(call), call.nativeAlreadyAccepted === true)
    },
    /** The page may not know the call yet. One that nobody has answered counts as missed, not as refused. */
    async rejected(call: CallNews) {
      const { callId } = asIncoming(call)
      recordCallOutcome(callId, 'ended')
      if (call.reason !== 'timeout') await endCallOnService(callId, 'rejected')
    },
  }

  const follow = (work: Promise<unknown>) =>
    work.catch(failure => logger.warn('What the phone has told of a call came to nothing:', failure))

  for (const type of ['incoming', 'answered', 'rejected'] as const)
    onScopeDispose(callKit.on(type, call => void follow(onScreen[type](call))))
  // Who has answered there may hang up before the page has the call.
  onScopeDispose(
    callKit.on('ended', ({ callId, nativeTerminal }) => {
      if (nativeTerminal && callId) recordCallOutcome(callId, 'ended')
    }),
  )
  void callKit.init().then(() => {
    const action = callKit.getPendingAction()
    if (action) void follow(onScreen[action.type](action.data))
  })

  async function ringIfAny(pushed: unknown) {
    const call = pushed ? readIncomingCall(pushed) : null
    if (!call || !(await mayRing(call)) || !(await ringPushed(call))) return
    // What has rung for the push message until now.
    window.__incomingCallAudio?.pause()
    delete window.__incomingCallAudio
  }
  async function takePushed(call: unknown) {
    await follow(ringIfAny(call))
    // Until here nothing may restart the application.
    delete window.__pendingIncomingCall
  }
  listen(window, INCOMING_CALL_EVENT, ({ detail }) => void takePushed(detail))
  // Whoever has tapped the notification may have come before all this.
  void takePushed(window.__pendingIncomingCall)
}
