import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, uuid4, wholeNumber } from '@/lib/defineContract'
import { isRecord } from '@/lib/unknown'

/* An answer as it arrives. One member too many or too few, and none of it is taken. */

export const TRANSPORT_VERSION = 'assistant-http-delivery.v1'
export const RESPONSE_INVALID = 'ASSISTANT_DELIVERY_RESPONSE_INVALID'

const MOST_BYTES = 262_144
const MOST_VALUES = 5000
const DEEPEST = 12
const FORBIDDEN = ['__proto__', 'constructor', 'prototype']

export const caseVersion = v.pipe(wholeNumber, v.minValue(1), v.maxValue(2_147_483_646))

/** A copy with its members in the order of their names, so that the same input always gives the same text. */
function inOrder(input: unknown): unknown {
  let values = 0
  let isFit = true
  function copy(value: unknown, depth: number): unknown {
    isFit &&= ++values <= MOST_VALUES && depth <= DEEPEST && (typeof value !== 'number' || isFinite(value))
    if (!isFit) return null
    if (Array.isArray(value)) return value.map(item => copy(item, depth + 1))
    if (!isRecord(value)) return value
    const names = Object.keys(value).sort()
    isFit = !names.some(name => FORBIDDEN.includes(name))
    return Object.fromEntries(names.map(name => [name, copy(value[name], depth + 1)]))
  }
  const ordered = copy(input, 0)
  return isFit ? ordered : undefined
}

/** A step that the assistant proposes. It never runs by itself. */
const Proposal = v.strictObject({
  id: v.pipe(v.string(), v.regex(/^[a-z0-9_.-]{1,80}$/)),
  input: v.pipe(
    v.unknown(),
    v.transform(inOrder),
    v.check(input => input !== undefined),
  ),
  risk: v.picklist(['R0', 'R1', 'R2', 'R3', 'R4']),
  confirmation: v.picklist(['none', 'visual', 'full-review']),
  ownership: v.picklist(['client-owned', 'server-owned']),
  executable: v.literal(false),
})
export type AssistantActionProposal = v.InferOutput<typeof Proposal>

const Result = v.strictObject({
  text: v.string(),
  proposals: v.pipe(v.array(Proposal), v.maxLength(10)),
  finishReason: v.pipe(v.string(), v.maxLength(80)),
  /** How many answers are left today. */
  quota: v.strictObject({ remaining: wholeNumber }),
  /** The case that the answer is about. */
  caseReference: v.exactOptional(
    v.strictObject({
      id: uuid4,
      version: caseVersion,
    }),
  ),
})
export type AssistantDeliveryResult = v.InferOutput<typeof Result>

const Envelope = defineContract(
  RESPONSE_INVALID,
  v.strictObject({
    success: v.literal(true),
    assistant: v.strictObject({
      transportVersion: v.literal(TRANSPORT_VERSION),
      reservationId: uuid4,
      deliveryAttemptId: uuid4,
      acknowledgementRequired: v.literal(true),
      result: Result,
    }),
  }),
)

/** The checked answer, and `canonical`, the text that stands for it wherever answers are compared. */
export function parseAssistantDeliveryEnvelope(envelope: unknown) {
  const { reservationId, deliveryAttemptId, result } = Envelope.read(envelope).assistant
  const canonical = JSON.stringify(result)
  if (new TextEncoder().encode(canonical).length > MOST_BYTES) throw codedError(RESPONSE_INVALID)
  return { reservationId, deliveryAttemptId, result, canonical }
}
