import * as v from 'valibot'
import { anyId, defineContract, lenient, lenientList, object } from '@/lib/defineContract'
import { acknowledged, readReplyList } from '@/server/api/replies'
import { personName } from '@/server/person'

export const CallParty = object({
  id: lenient(anyId),
  full_name: lenient(personName),
  avatar_url: lenient(v.string()),
})
export type CallParty = v.InferOutput<typeof CallParty>

const IncomingCall = object({
  callId: anyId,
  caller: v.fallback(CallParty, {}),
  callType: v.fallback(v.picklist(['audio', 'video']), 'audio'),
})
/** Somebody calls, whichever way it has become known. */
export type IncomingCall = v.InferOutput<typeof IncomingCall>

const Description = object({ type: v.picklist(['offer', 'answer']), sdp: v.pipe(v.string(), v.nonEmpty()) })
const Candidate = object({
  candidate: v.string(),
  sdpMid: lenient(v.string()),
  sdpMLineIndex: lenient(v.number()),
  usernameFragment: lenient(v.string()),
})

const Created = object({
  callId: anyId,
  callee: lenient(CallParty),
  iceServers: v.optional(v.unknown()),
})

const Accepted = object({
  caller: lenient(CallParty),
  iceServers: v.optional(v.unknown()),
  offer: lenient(Description),
  iceCandidates: v.fallback(lenientList(Candidate), []),
})

const Active = object({ calls: lenientList(object({ callId: anyId, status: v.string() })) })
const History = object({ calls: lenientList(object({ id: anyId, status: v.string() })) })

const NamedCall = object({ callId: anyId })

const read = <Reply, Read>(schema: v.GenericSchema<Reply, Read>, told: unknown) =>
  defineContract('CALL_INVALID', schema).read(told)

export const readIncomingCall = (call: unknown) => read(IncomingCall, call)
// A call that the service hasn't made or passed on would never connect.
export const readCreatedCall = (reply: unknown) => read(Created, acknowledged(reply))
export const readAcceptedCall = (reply: unknown) => read(Accepted, acknowledged(reply))
export const readActiveCalls = (reply: unknown) => read(Active, acknowledged(reply)).calls
export const readCallHistory = (reply: unknown) =>
  read(History, { calls: readReplyList(reply, 'calls') }).calls

/** Of a live event: which call it is about, and what came with it. What can't be read is about none. */
export const callIdOf = (event: unknown): string | null => {
  const { success, output } = v.safeParse(NamedCall, event)
  return success ? output.callId : null
}
export const descriptionOf = (event: unknown) =>
  v.parse(v.fallback(v.nullable(object({ sdp: Description })), null), event)?.sdp ?? null
export const candidateOf = (event: unknown) =>
  v.parse(v.fallback(v.nullable(object({ candidate: Candidate })), null), event)?.candidate ?? null
