import * as v from 'valibot'
import { defineContract, lenientList, numeric, object } from '@/lib/defineContract'
import { limit } from '@/lib/limit'
import { readReplyContent } from '@/server/api/replies'
import type { ProblemType } from '../helpRequest'

/** What people may ask for with one press, in this order, and what they offer for it in roubles. */
export const QUICK_SOS_PROBLEMS = Object.freeze([
  { type: 'battery', amount: 500 },
  { type: 'fuel', amount: 1000 },
  { type: 'tire', amount: 500 },
  { type: 'towing', amount: 1500 },
  { type: 'road_conflict', amount: 500 },
  { type: 'other', amount: 500 },
] as const satisfies { type: ProblemType; amount: number }[])

interface QuickSettings {
  isPaused: boolean
  /** Whole roubles by type of trouble; one that isn't offered now is missing. */
  rewards: Partial<Record<string, number>>
}

const Settings = defineContract(
  'QUICK_SOS_SETTINGS_INVALID',
  v.pipe(
    object({
      minAmount: v.pipe(numeric, v.minValue(100)),
      maxAmount: v.pipe(numeric, v.maxValue(100_000)),
      problemTypes: lenientList(object({ value: v.string() })),
      requestsPaused: v.optional(v.unknown()),
    }),
    v.check(({ minAmount, maxAmount }) => minAmount <= maxAmount),
  ),
)

/** What the operators' settings leave of the quick requests. */
export function readQuickSettings(reply: unknown): QuickSettings {
  const { minAmount, maxAmount, problemTypes, requestsPaused } = Settings.read(readReplyContent(reply))
  const offered = problemTypes.map(({ value }) => value)
  const rewards = QUICK_SOS_PROBLEMS.filter(({ type }) => offered.includes(type)).map(({ type, amount }) => [
    type,
    Math.round(limit(amount, minAmount, maxAmount)),
  ])
  return { isPaused: Boolean(requestsPaused), rewards: Object.fromEntries(rewards) }
}
