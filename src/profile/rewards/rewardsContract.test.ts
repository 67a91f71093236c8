import { expect, it } from 'vitest'
import { computePremiumProgress, PREMIUM_REWARDS, rewardRefusal, type PremiumTier } from './premiumRewards'
import { parseRedemptionReply, parseRewardsSummary } from './rewardsContract'

const [, silver] = PREMIUM_REWARDS
const until = '2027-01-23T10:00:00.000Z'

/** Somebody with 12 helps and 900 points, who has just bought silver. */
const summary = {
  referralCode: 'ANNA39',
  balance: 200,
  totalEarned: 900,
  totalSpent: 700,
  referralCount: 2,
  referralRewardPoints: 50,
  currency: 'bonus_points',
  moneyEquivalent: null,
  progress: computePremiumProgress(12),
  premium: {
    status: 'silver',
    earnedTier: 'bronze',
    isPermanent: false,
    label: 'Серебряный Premium',
    source: null,
    expiresAt: until,
  },
  rewards: PREMIUM_REWARDS.map(reward => ({
    ...reward,
    label: null,
    canRedeem: false,
    unavailableReason: null,
  })),
  benefits: ['Значок', null],
  tierBenefits: {
    bronze: [null, null],
    silver: [null, null],
    gold: [null, null],
    diamond: [null, null, null],
  },
  permanentPremium: { bronze: 10, silver: 25, gold: 50, unit: 'completed_helps' },
  recentTransactions: [
    {
      id: '3F2504E0-4F89-41D3-9A0C-0305E82C3301',
      type: 'redemption',
      amount: -700,
      balanceAfter: 200,
      referenceType: null,
      referenceId: null,
      metadata: {},
      createdAt: until,
    },
  ],
}
const redemption = { rewardId: silver.id, expiresAt: until, idempotent: false }

/** The reply with another value at a path such as "premium.label". */
function changed(path: string, value: unknown) {
  const data = structuredClone(summary)
  const names = path.split('.')
  const last = names.pop()!
  const parent = names.reduce<Record<string, unknown>>(
    (at, name) => at[name] as Record<string, unknown>,
    data,
  )
  parent[last] = value
  return { success: true, data }
}

it('keeps what is shown, with the reasons against each reward', () => {
  expect(parseRewardsSummary({ success: true, data: { ...summary, news: 1 } })).toEqual({
    referralCode: 'ANNA39',
    referralCount: 2,
    balance: 200,
    progress: summary.progress,
    premium: { status: 'silver', earnedTier: 'bronze', isPermanent: false, expiresAt: until },
    rewards: [
      { ...PREMIUM_REWARDS[0], refusal: { reason: 'higherTier' } },
      { ...PREMIUM_REWARDS[1], refusal: { reason: 'missingPoints', count: 500 } },
      { ...PREMIUM_REWARDS[2], refusal: { reason: 'missingPoints', count: 1300 } },
    ],
  })
})

it.each([
  ['balance', 250, 'accounting'],
  ['balance', '200'],
  ['referralCode', 'a b'],
  ['currency', 'rub'],
  ['moneyEquivalent', 2],
  ['progress.segmentPercent', 14],
  ['progress.helps', 30, 'progress.currentTier'],
  ['premium.earnedTier', 'silver'],
  ['premium.status', null, 'premium.emptyState'],
  ['premium.isPermanent', true, 'premium.permanent'],
  ['premium.label', null],
  ['premium.expiresAt', '2027-01-23T10:00:00Z'],
  ['rewards.1.points', 701],
  ['rewards.1.canRedeem', true],
  ['rewards', [...summary.rewards, summary.rewards[0]], 'rewards.3'],
  ['tierBenefits.diamond.2', ' '],
  ['permanentPremium.gold', 51],
  ['recentTransactions.0.amount', 0],
  ['recentTransactions.0.metadata', null],
  ['recentTransactions', Array(21).fill(summary.recentTransactions[0])],
])('refuses a reply whose %s is %j', (path, value, broken = path) => {
  const message = `INVITE_REWARDS_CONTRACT_INVALID:rewards.data.${broken}`
  expect(() => parseRewardsSummary(changed(path, value))).toThrow(expect.objectContaining({ message }))
})

it.each([
  ['that holds now', {}, true],
  ['that was made before and is over', { expiresAt: '2026-11-01T10:00:00.000Z', idempotent: true }, false],
])('takes a redemption %s', (_, told, isActive) => {
  const reply = { success: true, data: summary, redemption: { ...redemption, ...told } }
  expect(parseRedemptionReply(reply, silver).isActive).toBe(isActive)
})
it.each([
  [{ expiresAt: '2027-01-24T10:00:00.000Z' }, 'summary'],
  [{ rewardId: 'gold_30d' }, 'rewardId'],
  [{ idempotent: undefined }, 'idempotent'],
])('refuses a redemption with %o', (told, broken) => {
  const reply = { success: true, data: summary, redemption: { ...redemption, ...told } }
  expect(() => parseRedemptionReply(reply, silver)).toThrow(`:redemption.redemption.${broken}`)
})

it.each([
  [0, null, 'bronze', 10, 0],
  [12, 'bronze', 'silver', 13, 13],
  [24, 'bronze', 'silver', 1, 93],
  [25, 'silver', 'gold', 25, 0],
  [37, 'silver', 'gold', 13, 48],
  [50, 'gold', null, 0, 100],
])('%i helps lead to %s, then %s', (helps, currentTier, nextTier, helpsToNextTier, segmentPercent) => {
  const progress = { currentTier, nextTier, helpsToNextTier, segmentPercent, isMaxEarnedTier: !nextTier }
  expect(computePremiumProgress(helps)).toMatchObject(progress)
})

it.each<[PremiumTier | null, boolean, number, (string | undefined)[]]>([
  [null, false, 1500, [undefined, undefined, undefined]],
  ['silver', false, 700, ['higherTier', undefined, 'missingPoints']],
  ['silver', true, 1500, ['higherTier', 'permanentTier', undefined]],
  ['diamond', true, 9000, ['higherTier', 'higherTier', 'higherTier']],
])('with %s (for good: %s) and %i points', (status, isPermanent, balance, reasons) => {
  const refusals = PREMIUM_REWARDS.map(reward => rewardRefusal({ status, isPermanent }, reward, balance))
  expect(refusals.map(refusal => refusal?.reason)).toEqual(reasons)
})
