import * as v from 'valibot'
import { hasCode } from '@/lib/codedError'
import { defineContract, object, uuid } from '@/lib/defineContract'
import {
  computePremiumProgress,
  PERMANENT_PREMIUM_THRESHOLDS,
  PREMIUM_REWARDS,
  PREMIUM_TIER_RANK,
  rewardRefusal,
  type PremiumReward,
  type PremiumTier,
} from './premiumRewards'

/* Points are worth something: nobody is shown a balance or a price that the service doesn't state exactly. */

const CODE = 'INVITE_REWARDS_CONTRACT_INVALID'
export const isBrokenRewardsReplyError = (error: unknown) => hasCode(error, CODE)

const contract = <Reply, Read>(part: string, schema: v.GenericSchema<Reply, Read>) =>
  defineContract(CODE, schema, field => `${CODE}:${part}.${field ?? 'envelope'}`)

/** What several fields have in common; `findBroken` names what doesn't agree. */
const agreed = <Value>(findBroken: (value: Value) => string | false | null | undefined) =>
  v.rawCheck<Value>(({ dataset, addIssue }) => {
    const key = dataset.typed && findBroken(dataset.value)
    if (!key) return
    const { value: input } = dataset
    addIssue({ path: [{ type: 'unknown', origin: 'value', input, key, value: undefined }] })
  })

const MOST = 2_147_483_647
const whole = v.pipe(v.number(), v.integer(), v.maxValue(MOST))
const figure = v.pipe(whole, v.minValue(0))
const text = (longest: number) => v.nullable(v.pipe(v.string(), v.maxLength(longest), v.regex(/\S/)))
const texts = (count: number) => v.pipe(v.array(text(500)), v.length(count))

function isTimestamp(written: string) {
  const time = new Date(written)
  return !isNaN(time.getTime()) && time.toISOString() === written
}
const timestamp = v.pipe(v.string(), v.check(isTimestamp))

const Progress = v.pipe(
  v.looseObject({ helps: figure }),
  agreed(told => {
    const reckoned = Object.entries(computePremiumProgress(told.helps))
    return reckoned.find(([name, value]) => told[name] !== value)?.[0]
  }),
  v.transform(({ helps }) => computePremiumProgress(helps)),
)

const tiers = Object.keys(PREMIUM_TIER_RANK) as PremiumTier[]
const Premium = v.pipe(
  object({
    status: v.nullable(v.picklist(tiers)),
    earnedTier: v.nullable(v.picklist(PERMANENT_PREMIUM_THRESHOLDS.map(({ tier }) => tier))),
    isPermanent: v.boolean(),
    label: text(200),
    source: text(200),
    expiresAt: v.nullable(timestamp),
  }),
  agreed(({ status, isPermanent, label, source, expiresAt }) => {
    if (!status) return (isPermanent || label || source || expiresAt) && 'emptyState'
    if (isPermanent) return (!label || expiresAt) && 'permanent'
    return (!label && 'label') || (!expiresAt && 'expiresAt')
  }),
  v.transform(({ label: _label, source: _source, ...premium }) => premium),
)

const rewardRow = ({ id, tier, points, durationDays }: PremiumReward) =>
  object({
    id: v.literal(id),
    tier: v.literal(tier),
    points: v.literal(points),
    durationDays: v.literal(durationDays),
    label: text(200),
    canRedeem: v.boolean(),
    unavailableReason: text(200),
  })

const Transaction = object({
  id: uuid,
  type: text(40),
  amount: v.pipe(whole, v.minValue(-MOST), v.notValue(0)),
  balanceAfter: figure,
  referenceType: v.nullable(v.pipe(v.string(), v.maxLength(40))),
  referenceId: v.nullable(v.pipe(v.string(), v.maxLength(100))),
  metadata: object({}),
  createdAt: timestamp,
})

const Rewards = v.pipe(
  object({
    referralCode: v.pipe(v.string(), v.regex(/^[\w-]{1,20}$/)),
    balance: figure,
    totalEarned: figure,
    totalSpent: figure,
    referralCount: figure,
    referralRewardPoints: v.literal(50),
    currency: v.literal('bonus_points'),
    moneyEquivalent: v.null(),
    progress: Progress,
    premium: Premium,
    rewards: v.strictTuple(PREMIUM_REWARDS.map(rewardRow)),
    benefits: texts(2),
    tierBenefits: object({ bronze: texts(2), silver: texts(2), gold: texts(2), diamond: texts(3) }),
    permanentPremium: object({
      ...Object.fromEntries(PERMANENT_PREMIUM_THRESHOLDS.map(({ tier, helps }) => [tier, v.literal(helps)])),
      unit: v.literal('completed_helps'),
    }),
    recentTransactions: v.pipe(v.array(Transaction), v.maxLength(20)),
  }),
  agreed(({ balance, totalEarned, totalSpent }) => totalEarned - totalSpent !== balance && 'accounting'),
  agreed(({ premium, progress }) => premium.earnedTier !== progress.currentTier && 'premium.earnedTier'),
  // The service and this device have to come to the same answer, whatever reasons the service gives.
  agreed(({ rewards, premium, balance }) => {
    for (const [index, { canRedeem, unavailableReason, ...reward }] of rewards.entries()) {
      if (canRedeem === Boolean(rewardRefusal(premium, reward, balance))) return `rewards.${index}.canRedeem`
      if (canRedeem && unavailableReason) return `rewards.${index}.unavailableReason`
    }
  }),
  v.transform(({ referralCode, referralCount, balance, progress, premium }) => ({
    referralCode,
    referralCount,
    balance,
    progress,
    premium,
    rewards: PREMIUM_REWARDS.map(reward => ({ ...reward, refusal: rewardRefusal(premium, reward, balance) })),
  })),
)
/** What inviting and helping have brought somebody, and what they can have for it. */
export type RewardsSummary = v.InferOutput<typeof Rewards>
export type OfferedReward = RewardsSummary['rewards'][number]

const success = v.literal(true)
const RewardsReply = contract('rewards', object({ success, data: Rewards }))
export const parseRewardsSummary = (reply: unknown): RewardsSummary => RewardsReply.read(reply).data

/** The answer to a redemption of this very reward. */
export function parseRedemptionReply(reply: unknown, { id, tier }: PremiumReward) {
  const summary = parseRewardsSummary(reply)
  const isShown = (expiresAt: string) =>
    summary.premium.status === tier && summary.premium.expiresAt === expiresAt
  const Redemption = v.pipe(
    object({ rewardId: v.literal(id), expiresAt: timestamp, idempotent: v.boolean() }),
    // A repeated answer may be of a Premium that is over by now, or has been surpassed.
    agreed(({ expiresAt, idempotent }) => !idempotent && !isShown(expiresAt) && 'summary'),
    v.transform(({ expiresAt }) => ({ isActive: isShown(expiresAt) })),
  )
  const { redemption } = contract('redemption', object({ redemption: Redemption })).read(reply)
  return { summary, ...redemption }
}
