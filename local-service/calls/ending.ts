import { post } from '../chat/messages/post'
import { find } from '../refusal'
import type { Service } from '../service'
import type { User } from '../state'
import { callsOf, isRinging, type Call, type Reason } from './call'
import { isHeard, messageAbout, missedCall } from './outcome'

/** How long the chat waits to hear from the browsers whether a talk has come about. */
const reportsMs = 6000

/** Lets a call ring until its time is over. */
export const ring = (service: Service, call: Call) =>
  later(service, call, Date.parse(call.expires_at) - Date.now(), () => {
    if (isRinging(call)) endCall(service, call, 'no_answer')
  })

/** Ends a call, by one of its people or by itself. It ends once: whoever comes later finds it over. */
export function endCall(service: Service, call: Call, reason: Reason, by?: User) {
  if (call.ended_at) return
  const { state, live, notify } = service
  const wasRinging = isRinging(call)
  Object.assign(call, { ended_at: new Date().toISOString(), reason })

  const event = reason === 'no_answer' ? 'call:timeout' : 'call:ended'
  live.toMany([call.caller_id, call.callee_id], event, { callId: call.id })
  if (wasRinging && by?.id !== call.callee_id) {
    notify(call.callee_id, 'call_missed', missedCall(state, call))
  }
  if (wasRinging || isHeard(call)) tellChat(service, call)
  else later(service, call, reportsMs, () => tellChat(service, call))
}

/** Nobody is called any more by somebody who has gone. A talk goes on: it needs no service. */
export function stopRinging(service: Service, caller: User) {
  for (const call of callsOf(service.state, caller)) {
    if (call.caller_id === caller.id && isRinging(call)) endCall(service, call, 'cancelled')
  }
}

/** Leaves a message about an ended call in its chat, once. */
export function tellChat(service: Service, call: Call) {
  const chat = service.state.chats.get(call.chat_id ?? '')
  if (!chat || call.isTold) return
  call.isTold = true
  post(service, chat, find(service.state.users, call.caller_id), messageAbout(call))
}

function later({ state }: Service, call: Call, ms: number, act: () => void) {
  const isKnown = () => state.calls.get(call.id) === call // after a reset it isn't
  setTimeout(() => isKnown() && act(), ms).unref()
}
