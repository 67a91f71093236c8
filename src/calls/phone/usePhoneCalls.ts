import { onScopeDispose } from 'vue'
import { listen } from '@/lib/listen'
import { callKit, type PhoneCall } from '@/phone/callKit'
import { readIncomingCall, type IncomingCall } from '../contracts'

/** What takes a call into the page; false when another is on, or when it is over. */
interface Entries {
  ring: (call: IncomingCall) => Promise<boolean>
  /** The person has answered on the phone's screen, which may show the call as taken already. */
  answer: (call: IncomingCall, isTaken: boolean) => Promise<boolean>
}

const asIncoming = ({ callId, callerId, callerName, callerAvatar, callType }: PhoneCall) =>
  readIncomingCall({
    callId,
    caller: { id: callerId, full_name: callerName, avatar_url: callerAvatar },
    callType,
  })

/** Hears of calls that begin outside the page: on the phone's own screen, or with a push message. */
export function usePhoneCalls({ ring, answer }: Entries) {
  async function incoming(call: PhoneCall) {
    if (!(await ring(asIncoming(call)))) await callKit.dismissIncomingCall(call.callId)
  }
  const answered = (call: PhoneCall & { nativeAlreadyAccepted?: boolean }) =>
    answer(asIncoming(call), call.nativeAlreadyAccepted === true)

  /** Until the page has taken the call that is waiting, nothing may restart the application. */
  async function pushed(call: unknown) {
    if (call) await ring(readIncomingCall(call))
    delete window.__pendingIncomingCall
  }

  onScopeDispose(callKit.on('incoming', call => void incoming(call)))
  onScopeDispose(callKit.on('answered', call => void answered(call)))
  listen(window, 'incomingCallPush', ({ detail }) => void pushed(detail))
  // Whoever has tapped the notification may have come before all this.
  void pushed(window.__pendingIncomingCall)
  void callKit.init().then(() => {
    const action = callKit.getPendingAction()
    if (action) void (action.type === 'answered' ? answered : incoming)(action.data)
  })
}
