import { codedError } from '@/lib/codedError'
import { limit } from '@/lib/limit'
import type { ProblemType } from '../helpRequest'
import type { RequestConfig } from '../requestConfig'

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

/** What the operators' settings leave of the quick requests. */
export function quickSettings(config: RequestConfig): QuickSettings {
  const { minAmount, maxAmount, problemTypes, requestsPaused } = config
  if (maxAmount > 100_000) throw codedError('QUICK_SOS_SETTINGS_INVALID')

  const offered = problemTypes.map(({ value }) => value)
  const rewards = QUICK_SOS_PROBLEMS.filter(({ type }) => offered.includes(type)).map(({ type, amount }) => [
    type,
    Math.round(limit(amount, minAmount, maxAmount)),
  ])
  return { isPaused: requestsPaused, rewards: Object.fromEntries(rewards) }
}
