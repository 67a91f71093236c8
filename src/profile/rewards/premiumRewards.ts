/* What Premium costs, in points or in helps. The local service reckons by the same rules. */

export type PremiumTier = keyof typeof PREMIUM_TIER_RANK
export const PREMIUM_TIER_RANK = { bronze: 1, silver: 2, gold: 3, diamond: 4 } as const
export const PREMIUM_TIERS = Object.keys(PREMIUM_TIER_RANK) as PremiumTier[]

/** What points buy. The highest tier can't be bought. */
export const PREMIUM_REWARDS = [
  { id: 'bronze_30d', tier: 'bronze', points: 300, durationDays: 30 },
  { id: 'silver_30d', tier: 'silver', points: 700, durationDays: 30 },
  { id: 'gold_30d', tier: 'gold', points: 1500, durationDays: 30 },
] as const
export type PremiumReward = (typeof PREMIUM_REWARDS)[number]

/** Completed helps that earn a tier for good. */
export const PERMANENT_PREMIUM_THRESHOLDS = [
  { tier: 'bronze', helps: 10 },
  { tier: 'silver', helps: 25 },
  { tier: 'gold', helps: 50 },
] as const

/** How far somebody has come to the next tier that is earned by helping. */
export function computePremiumProgress(helps: number) {
  const reached = PERMANENT_PREMIUM_THRESHOLDS.filter(threshold => helps >= threshold.helps).at(-1)
  const next = PERMANENT_PREMIUM_THRESHOLDS.find(threshold => helps < threshold.helps)
  const from = reached?.helps ?? 0
  return {
    helps,
    currentTier: reached?.tier ?? null,
    nextTier: next?.tier ?? null,
    nextTierHelps: next?.helps ?? null,
    helpsToNextTier: next ? next.helps - helps : 0,
    segmentPercent: next ? Math.round(((helps - from) / (next.helps - from)) * 100) : 100,
    isMaxEarnedTier: !next,
  }
}

interface RewardRefusal {
  reason: 'higherTier' | 'permanentTier' | 'missingPoints'
  /** So many points are missing. */
  count?: number
}

/** Why somebody can't have a reward; null when they can. A tier that ends may be renewed. */
export function rewardRefusal(
  premium: { status: PremiumTier | null; isPermanent: boolean },
  { tier, points }: Pick<PremiumReward, 'tier' | 'points'>,
  balance: number,
): RewardRefusal | null {
  const ahead = (premium.status ? PREMIUM_TIER_RANK[premium.status] : 0) - PREMIUM_TIER_RANK[tier]
  if (ahead > 0) return { reason: 'higherTier' }
  if (ahead === 0 && premium.isPermanent) return { reason: 'permanentTier' }
  if (balance < points) return { reason: 'missingPoints', count: points - balance }
  return null
}
