import * as v from 'valibot'
import { CallOutcome, classifyCallOutcome, getConversationSeconds } from '@/chat/calls/callOutcome'
import { codedError } from '@/lib/codedError'
import { defineContract, object, time, wholeNumber } from '@/lib/defineContract'
import { blankAsNull, name, rowsWithUniqueIds } from '../../frame/listReplies'

export const PAGE_SIZE = 50

const id = v.pipe(v.string(), v.trim(), v.nonEmpty(), v.maxLength(160))
const word = blankAsNull(v.pipe(v.string(), v.maxLength(40)))
const moment = blankAsNull(time)
const upTo = (most: number) => blankAsNull(v.pipe(v.number(), v.minValue(0), v.maxValue(most)))
const countUpTo = (most: number) => blankAsNull(v.pipe(wholeNumber, v.maxValue(most)))

const Person = v.nullish(object({ id: blankAsNull(id), full_name: name }), {})
const seconds = upTo(24 * 60 * 60)
const packets = countUpTo(1e12)

const Measured = object({
  roundTripTime: upTo(3600),
  audioPacketsLost: packets,
  audioPacketsReceived: packets,
  videoPacketsLost: packets,
  videoPacketsReceived: packets,
  samples: countUpTo(1e6),
})
/** Of the two people, how many have measured anything, and how many of them heard or saw the other. */
const Evidence = v.pipe(
  object({ reporter_count: countUpTo(2), confirmed_reporter_count: countUpTo(2) }),
  v.check(
    ({ reporter_count: all, confirmed_reporter_count: confirmed }) => (confirmed ?? 0) <= (all ?? Infinity),
  ),
)

const PastCall = v.pipe(
  object({
    id,
    call_type: v.nullish(v.picklist(['audio', 'video', 'unknown']), 'unknown'),
    status: word,
    outcome_status: blankAsNull(v.picklist(Object.values(CallOutcome))),
    caller: Person,
    caller_id: blankAsNull(id),
    callee: Person,
    callee_id: blankAsNull(id),
    started_at: moment,
    created_at: moment,
    accepted_at: moment,
    connected_at: moment,
    ended_at: moment,
    signaling_status: word,
    signaling_duration_seconds: seconds,
    duration_seconds: seconds,
    media_status: word,
    media_duration_seconds: seconds,
    conversation_duration_seconds: seconds,
    quality_stats: v.nullish(Measured, {}),
    media_evidence: v.nullish(Evidence, {}),
  }),
  v.transform(call => ({
    ...call,
    started_at: call.started_at ?? call.created_at!,
    caller: { id: call.caller.id ?? call.caller_id, name: call.caller.full_name },
    callee: { id: call.callee.id ?? call.callee_id, name: call.callee.full_name },
    outcome: classifyCallOutcome(call),
    seconds: getConversationSeconds(call),
    quality: qualityOf(call.quality_stats, call.media_evidence),
  })),
  v.check(({ started_at }) => Boolean(started_at)),
)
export type PastCall = v.InferOutput<typeof PastCall>

/** How well people heard each other; null when nobody has measured anything. */
function qualityOf(measured: v.InferOutput<typeof Measured>, evidence: v.InferOutput<typeof Evidence>) {
  const { roundTripTime, audioPacketsLost, audioPacketsReceived, samples } = measured
  const lost = (audioPacketsLost ?? 0) + (measured.videoPacketsLost ?? 0)
  const all = lost + (audioPacketsReceived ?? 0) + (measured.videoPacketsReceived ?? 0)
  const quality = {
    rttMs: roundTripTime === null ? null : Math.round(roundTripTime * 1000),
    packetLossPercent: all ? Math.round((lost / all) * 10_000) / 100 : null,
    samples,
    /** Nobody of nobody would say nothing. */
    reporterCount: evidence.reporter_count || null,
  }
  const isKnown = Object.values(quality).some(value => value !== null)
  return isKnown ? { ...quality, confirmedReporterCount: evidence.confirmed_reporter_count ?? 0 } : null
}

const INVALID = 'ADMIN_CALLS_INVALID'
const History = defineContract(
  INVALID,
  v.pipe(
    object({
      calls: v.pipe(rowsWithUniqueIds(PastCall), v.maxLength(PAGE_SIZE)),
      total: wholeNumber,
      limit: v.literal(PAGE_SIZE),
      offset: wholeNumber,
    }),
    // A page that has gone meanwhile is empty.
    v.check(({ calls, total, offset }) => !calls.length || offset + calls.length <= total),
  ),
)

/** One page of all calls, which must be the one that was asked for. */
export function parseAdminCallHistory(reply: unknown, asked: number) {
  const { calls: rows, total, offset } = History.read(reply)
  const page = offset / PAGE_SIZE + 1
  if (page !== asked) throw codedError(INVALID)
  return { rows, page, pages: Math.ceil(total / PAGE_SIZE), total }
}
