import * as v from 'valibot'
import { findPerson, person } from '../accounts/people'
import { rowsUpTo } from '../fields'
import { isBlocked } from '../friends/friendships'
import type { Caller } from '../live'
import { allow, find, invalid, Refusal, refused, wrongState } from '../refusal'
import { newestFirst, takesPart } from '../requests/records'
import { isUnderWay } from '../requests/road'
import { check } from '../routes'
import type { Service } from '../service'
import type { State, User } from '../state'
import {
  activeCall,
  callsOf,
  CallType,
  Candidate,
  Description,
  findCall,
  isRinging,
  Measured,
  MediaChange,
  newCall,
  partnerOf,
  type Call,
  type Reason,
} from './call'
import { endCall, ring, stopRinging, tellChat } from './ending'
import { callRecord } from './outcome'

const Dial = v.object({
  targetUserId: v.string(),
  callType: CallType,
  chatId: v.nullish(v.string(), null),
  helpRequestId: v.nullish(v.string(), null),
})
const Sdp = v.object({ sdp: Description, type: Description.entries.type })
const Way = v.object({ candidate: Candidate })
const End = v.object({ reason: v.optional(v.picklist(['ended', 'rejected', 'error']), 'ended') })
const History = v.object({ limit: v.optional(rowsUpTo(100), '20') })

/** Nobody answers there, and nobody has to; without any the client would ask public servers. */
const iceServers = [{ urls: 'stun:localhost:3478' }]

/** The calls of two people: the service rings and carries word between their browsers, which then talk directly. */
export function calls(service: Service) {
  const { route, state, live } = service

  route('GET', '/calls/ice-servers', () => ({ iceServers }))

  route('POST', '/calls/initiate', Dial, ({ user, input }) => {
    const callee = findPerson(state, input.targetUserId)
    if (callee === user) throw invalid('Нельзя позвонить себе')
    const place = placeOf(state, [user, callee], input)
    const request = state.requests.get(place.help_request_id ?? '')
    checkFree(state, user, callee, !!request && isUnderWay(request))
    // Whoever calls anew has lost the call before, and nobody must answer that.
    stopRinging(service, user)

    const call = newCall(
      { call_type: input.callType, caller_id: user.id, callee_id: callee.id, ...place },
      state.config.callRingSeconds,
    )
    state.calls.set(call.id, call)
    ring(service, call)
    const { id: callId, chat_id: chatId, call_type: callType } = call
    live.to(callee.id, 'call:incoming', { callId, caller: person(user), callType })
    return { callId, chatId, callee: person(callee), iceServers }
  })

  route('POST', '/calls/:id/accept', ({ user, params }) => {
    const call = findCall(state, params.id, user)
    const who = call.callee_id === user.id
    allow({ who, repeated: !!call.accepted_at && !call.ended_at, when: isRinging(call) })

    const { offer, candidates: iceCandidates } = call
    Object.assign(call, { accepted_at: new Date().toISOString(), offer: null, candidates: [] })
    // Other windows of the callee stop ringing by it.
    live.toMany([call.caller_id, call.callee_id], 'call:accepted', { callId: call.id })
    return { caller: person(find(state.users, call.caller_id)), iceServers, offer, iceCandidates }
  })

  /** What the caller sends while it rings may wait for the acceptance. */
  const isEarly = (call: Call, user: User) =>
    state.config.callOffersWait && isRinging(call) && call.caller_id === user.id

  route('POST', '/calls/:id/sdp', Sdp, ({ user, params, input: { sdp, type } }) => {
    const call = findRunning(state, params.id, user)
    if (isEarly(call, user)) call.offer = sdp
    else live.to(partnerOf(call, user.id), `call:${type}`, { callId: call.id, sdp })
  })

  route('POST', '/calls/:id/ice-candidate', Way, ({ user, params, input: { candidate } }) => {
    const call = findRunning(state, params.id, user)
    if (isEarly(call, user)) call.candidates.push(candidate)
    else live.to(partnerOf(call, user.id), 'call:ice-candidate', { callId: call.id, candidate })
  })

  route('POST', '/calls/:id/end', End, ({ user, params, input }) => {
    const call = findCall(state, params.id, user)
    endCall(service, call, input.reason === 'error' ? 'error' : reasonOf(call, user), user)
  })

  route('POST', '/calls/:id/stats', Measured, ({ user, params, input }) => {
    const call = findCall(state, params.id, user)
    const ofPartner = call.reports.filter(({ user_id }) => user_id !== user.id)
    call.reports = [...ofPartner, { user_id: user.id, ...input }]
    if (call.ended_at && input.mediaConnectedAt) tellChat(service, call)
  })

  route('GET', '/calls/active', ({ user }) => ({
    serverTime: Date.now(),
    calls: callsOf(state, user)
      .filter(call => !call.ended_at)
      .map(call => activeCall(state, call, user)),
  }))

  route('GET', '/calls/history', History, ({ user, input }) => ({
    calls: newestFirst(callsOf(state, user))
      .slice(0, input.limit)
      .map(call => callRecord(state, call)),
  }))
}

/** The chat and the request that a call belongs to. What isn't common to both people doesn't count. */
function placeOf(state: State, people: User[], { chatId, helpRequestId }: v.InferOutput<typeof Dial>) {
  const common = [...state.chats.values()].filter(({ members }) =>
    people.every(({ id }) => members.includes(id)),
  )
  const chat = common.find(({ id }) => id === chatId) ?? common.find(chat => chat.help_request_id === null)
  const request = state.requests.get(helpRequestId ?? '')
  const isTheirs = request && people.every(person => takesPart(person, request))
  return {
    chat_id: chat?.id ?? null,
    help_request_id: isTheirs ? request.id : (chat?.help_request_id ?? null),
  }
}

/** Whether somebody can be called now, or the refusal. Blocking parts nobody as long as one helps the other. */
function checkFree(state: State, user: User, callee: User, isHelpUnderWay: boolean) {
  if (!callee.allow_calls || (isBlocked(state, user.id, callee.id) && !isHelpUnderWay)) {
    throw new Refusal(403, 'CALLS_NOT_ACCEPTED', `${callee.full_name} не принимает звонки`)
  }
  const isCalling = callsOf(state, user).some(call => call.caller_id === callee.id && isRinging(call))
  if (isCalling) throw new Refusal(409, 'CALL_BUSY', `${callee.full_name} уже звонит вам`)
}

/** A call that can still carry word, or the refusal. */
function findRunning(state: State, id: string | undefined, user: User) {
  const call = findCall(state, id, user)
  if (call.ended_at) throw wrongState()
  return call
}

/** What it means that this person hangs up. */
function reasonOf(call: Call, user: User): Reason {
  if (!isRinging(call)) return null
  return call.callee_id === user.id ? 'rejected' : 'cancelled'
}

/** What people do in a call over the socket. */
export function callEffects({ state, live }: Service, { user }: Caller) {
  return {
    'call:media-change'(sent: unknown) {
      const change = check(MediaChange, sent)
      const call = findRunning(state, change.callId, user)
      const { action, mediaRevision, operationId } = change

      const last = call.mediaAnswers[user.id]
      if (last && mediaRevision <= last.mediaRevision) {
        const isEqual = mediaRevision === last.mediaRevision
        if (isEqual && operationId === last.operationId) return last
        const code = isEqual ? 'MEDIA_REVISION_CONFLICT' : 'MEDIA_REVISION_STALE'
        throw refused(code, { mediaRevision: last.mediaRevision })
      }

      if (action === 'video_enabled') call.call_type = 'video'
      live.to(partnerOf(call, user.id), 'call:media-change', { ...change, from: user.id })
      const answer = { mediaRevision, operationId, authoritativeAction: action, callType: call.call_type }
      return (call.mediaAnswers[user.id] = answer)
    },
  }
}
