import * as v from 'valibot'
import { defineTexts } from '@/lib/texts'
import { asRecord } from '@/lib/unknown'
import type { ProblemType } from '@/shell/problemNames'
import { withoutMarks } from './answers/parseAssistantAnswer'

/* What the assistant and the form for help requests hand to each other. Whatever doesn't hold is dropped silently. */

/** How long a question may be, and with it whatever is written for one. */
export const ASSISTANT_TURN_TEXT_MAX_LENGTH = 4000
const SHORTEST_DESCRIPTION = 10
const LONGEST_PROPOSAL = 1000
const HIGHEST_PRICE = 1_000_000
const KEPT_MS = 120_000

const TYPE_NAME = /^[a-z][a-z0-9_]{0,63}$/

const Context = v.pipe(
  v.object({
    description: v.pipe(v.string(), v.maxLength(ASSISTANT_TURN_TEXT_MAX_LENGTH)),
    problemType: v.string(),
    availableProblemTypes: v.pipe(
      v.array(v.pipe(v.string(), v.regex(TYPE_NAME))),
      v.minLength(1),
      v.maxLength(50),
      v.check(types => new Set(types).size === types.length),
    ),
    /** What of the description a template or the assistant has written. */
    offered: v.optional(v.string()),
  }),
  v.check(({ problemType, availableProblemTypes }) => availableProblemTypes.includes(problemType)),
)

/** The form as it was when the assistant was asked. */
export type RequestDraftContext = v.InferOutput<typeof Context>

/** A request that the assistant proposes. */
export interface AssistantRequestDraft {
  problemType: string | null
  description: string
  /** Whole roubles. */
  offeredPrice: number | null
}

/** The account that a draft was made for goes with it, in lower case. */
export type OwnedRequestDraft = AssistantRequestDraft & { ownerUserId: string }

/** As they stand in a sentence. */
const problemTypes = {
  battery: ['аккумулятор', 'battery'],
  fuel: ['топливо', 'fuel'],
  tire: ['колесо', 'tyre'],
  towing: ['буксировка', 'towing'],
  sober_driver: ['трезвый водитель', 'sober driver'],
  road_conflict: ['конфликт на дороге', 'conflict on the road'],
  other: ['другое', 'something else'],
} as const satisfies Record<ProblemType, unknown>
defineTexts('profile.assistant.problemType', problemTypes)

/** What `translate` puts into words; null for a type that has only its name. */
export const assistantProblemTypeLabelKey = (type: string) =>
  Object.hasOwn(problemTypes, type) ? `profile.assistant.problemType.${type}` : null

export function normalizeRequestDraftContext(snapshot: unknown): RequestDraftContext | null {
  const { success, output } = v.safeParse(Context, snapshot)
  return success ? output : null
}

/** Whether a text may replace the description: the person has confirmed it, and the form is still as it was. */
export function confirmRequestDraft(review: {
  source: unknown
  current: unknown
  description: unknown
  confirmed: unknown
}): boolean {
  const source = normalizeRequestDraftContext(review.source)
  const current = normalizeRequestDraftContext(review.current)
  if (review.confirmed !== true || !source || JSON.stringify(source) !== JSON.stringify(current)) return false
  const { length } = textOf(review.description)
  return length >= SHORTEST_DESCRIPTION && length <= ASSISTANT_TURN_TEXT_MAX_LENGTH
}

export function parseCreateDraftProposal(proposal: unknown): AssistantRequestDraft | null {
  const { id, risk, ownership, input } = asRecord(proposal)
  if (id !== 'help_request.create_draft' || risk !== 'R3' || ownership !== 'client-owned') return null
  const { problemType, description: proposed, offeredPrice } = asRecord(input)
  const description = withoutMarks(textOf(proposed))
  if (description.length < SHORTEST_DESCRIPTION || description.length > LONGEST_PROPOSAL) return null
  return {
    problemType: typeof problemType === 'string' && TYPE_NAME.test(problemType) ? problemType : null,
    description,
    offeredPrice: readPrice(offeredPrice),
  }
}

const textOf = (value: unknown) => (typeof value === 'string' ? value.trim() : '')

function readPrice(price: unknown): number | null {
  const roubles = typeof price === 'number' || textOf(price) ? Math.round(Number(price)) : NaN
  return roubles >= 0 && roubles <= HIGHEST_PRICE ? roubles : null
}

/** On its way from the assistant to the form, which opens in a moment. */
let stashed: { draft: OwnedRequestDraft; at: number } | null = null

export function stashRequestDraft(draft: OwnedRequestDraft | null, now = Date.now()) {
  stashed = draft && { draft: { ...draft }, at: now }
}

/** Gives the draft once, and none that has been waiting for long. */
export function takeRequestDraft(now = Date.now()): OwnedRequestDraft | null {
  const taken = stashed
  stashed = null
  return taken && now - taken.at <= KEPT_MS ? taken.draft : null
}
