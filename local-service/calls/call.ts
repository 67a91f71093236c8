import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { person } from '../accounts/people'
import { find, forbidden } from '../refusal'
import type { State, User } from '../state'

export const CallType = v.picklist(['audio', 'video'])
type CallType = v.InferOutput<typeof CallType>

/** What one browser offers another, or answers. */
export const Description = v.object({ type: v.picklist(['offer', 'answer']), sdp: v.string() })

/** A way on which a browser can perhaps be reached. */
export const Candidate = v.object({
  candidate: v.string(),
  sdpMid: v.nullish(v.string(), null),
  sdpMLineIndex: v.nullish(v.number(), null),
  usernameFragment: v.nullish(v.string(), null),
})

/** What somebody does with their camera during a call. */
export const MediaChange = v.object({
  callId: v.string(),
  action: v.picklist(['video_enabled', 'video_disabled', 'camera_flipped']),
  mediaRevision: v.pipe(v.number(), v.safeInteger(), v.minValue(1)),
  operationId: v.pipe(v.string(), v.regex(/^[\w.:-]{8,128}$/)),
  isBackCamera: v.optional(v.boolean(), false),
})

/** Whoever forgets to hang up has talked no longer. */
export const longestTalkSeconds = 24 * 60 * 60

const upTo = (most: number) => v.nullish(v.pipe(v.number(), v.minValue(0), v.maxValue(most)), null)
const countUpTo = (most: number) =>
  v.nullish(v.pipe(v.number(), v.integer(), v.minValue(0), v.maxValue(most)), null)
const packets = countUpTo(1e12)
const delaySeconds = upTo(3600)

/** What a browser has measured during a call. One figure that can't be would hide a page of calls from operators. */
export const Measured = v.object({
  qualityStats: v.optional(
    v.object({
      audioPacketsLost: packets,
      audioPacketsSent: packets,
      audioPacketsReceived: packets,
      videoPacketsLost: packets,
      videoPacketsSent: packets,
      videoPacketsReceived: packets,
      audioJitter: delaySeconds,
      videoJitter: delaySeconds,
      roundTripTime: delaySeconds,
      samples: countUpTo(1e6),
    }),
    {},
  ),
  /** Since when sound, or picture, went both ways. */
  mediaConnectedAt: v.nullish(v.pipe(v.string(), v.isoTimestamp()), null),
  mediaDurationSeconds: upTo(longestTalkSeconds),
})
type Report = v.InferOutput<typeof Measured> & { user_id: string }

/** The answer to a change, which a repetition gets again. */
interface MediaAnswer {
  mediaRevision: number
  operationId: string
  authoritativeAction: v.InferOutput<typeof MediaChange>['action']
  callType: CallType
}

/** Why a call has ended; null when somebody has hung up after the talk. */
export type Reason = 'no_answer' | 'rejected' | 'cancelled' | 'error' | null

export interface Call {
  id: string
  /** "video" from the first camera on. */
  call_type: CallType
  caller_id: string
  callee_id: string
  chat_id: string | null
  help_request_id: string | null
  created_at: string
  /** Until then it rings, if nothing else happens. */
  expires_at: string
  accepted_at: string | null
  ended_at: string | null
  reason: Reason
  /** What the caller has sent while it rang: the acceptance hands it over. */
  offer: v.InferOutput<typeof Description> | null
  candidates: v.InferOutput<typeof Candidate>[]
  /** The last change of each person, by user id. */
  mediaAnswers: Record<string, MediaAnswer>
  /** The last of each person, the newest last. */
  reports: Report[]
  /** Whether its chat has the message about it. */
  isTold: boolean
}

type Dialled = Pick<Call, 'call_type' | 'caller_id' | 'callee_id' | 'chat_id' | 'help_request_id'>

/** A call as it begins. */
export function newCall(dialled: Dialled, ringSeconds: number, startedAt = Date.now()): Call {
  return {
    id: randomUUID(),
    ...dialled,
    created_at: new Date(startedAt).toISOString(),
    expires_at: new Date(startedAt + ringSeconds * 1000).toISOString(),
    accepted_at: null,
    ended_at: null,
    reason: null,
    offer: null,
    candidates: [],
    mediaAnswers: {},
    reports: [],
    isTold: false,
  }
}

/** A call of this person, or the refusal. */
export function findCall(state: State, id: string | undefined, user: User): Call {
  const call = find(state.calls, id)
  if (!takesPart(call, user.id)) throw forbidden()
  return call
}

const takesPart = ({ caller_id, callee_id }: Call, userId: string) =>
  caller_id === userId || callee_id === userId

export const callsOf = (state: State, user: User) =>
  [...state.calls.values()].filter(call => takesPart(call, user.id))

/** The other one of the two people. */
export const partnerOf = ({ caller_id, callee_id }: Call, userId: string) =>
  caller_id === userId ? callee_id : caller_id

export const isRinging = ({ accepted_at, ended_at }: Call) => !accepted_at && !ended_at

/** A call that hasn't ended, as somebody finds it who has missed its beginning. */
export function activeCall(state: State, call: Call, user: User) {
  const { id: callId, caller_id: caller, callee_id: callee, call_type: type } = call
  return {
    callId,
    isIncoming: callee === user.id,
    status: isRinging(call) ? 'ringing' : 'accepted',
    caller,
    callee,
    callerInfo: person(find(state.users, caller)),
    type,
    expiresAt: Date.parse(call.expires_at),
  }
}
