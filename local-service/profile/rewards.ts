import * as v from 'valibot'
import {
  computePremiumProgress,
  PERMANENT_PREMIUM_THRESHOLDS,
  PREMIUM_REWARDS,
  rewardRefusal,
  type PremiumReward,
} from '../../src/profile/rewards/premiumRewards'
import { invalid, Refusal } from '../refusal'
import type { Service } from '../service'
import type { State, User } from '../state'
import { addPoints, pointsEntries, pointsOf, premiumOf, referralPoints, type Redemption } from './premium'

const Order = v.object({ rewardId: v.string(), idempotencyKey: v.string() })
const day = 24 * 60 * 60 * 1000

const names = { bronze: 'Бронзовый', silver: 'Серебряный', gold: 'Золотой', diamond: 'Алмазный' }
const labelOf = (tier: keyof typeof names) => `${names[tier]} Premium`
const badge = 'Значок Premium в профиле и чатах'
const priority = 'Выше в списке помощников'

const refusals = {
  higherTier: 'У вас уже более высокий уровень',
  permanentTier: 'Этот уровень уже действует бессрочно',
  missingPoints: 'Недостаточно баллов',
}

/** Points for inviting, and what they buy. */
export function rewards({ route, routeWithOwnKeys, state, notify }: Service) {
  route('GET', '/users/rewards', ({ user }) => ({ data: rewardsRecord(state, user) }))

  // A repeated key spends nothing, and still tells the balance of now.
  routeWithOwnKeys('POST', '/users/rewards/redeem', Order, ({ user, input }) => {
    const { rewardId, idempotencyKey: key } = input
    if (!/^[\w.:-]{8,100}$/.test(key)) throw invalid('Проверьте ключ операции', 'INVALID_IDEMPOTENCY_KEY')
    const reward = PREMIUM_REWARDS.find(({ id }) => id === rewardId)
    if (!reward) throw new Refusal(404, 'REWARD_NOT_FOUND', 'Такой награды нет')
    const before = state.redemptions.find(made => made.user_id === user.id && made.key === key)
    if (before && before.reward_id !== rewardId) {
      throw new Refusal(409, 'IDEMPOTENCY_KEY_CONFLICT', 'Этот ключ уже связан с другой наградой')
    }

    const { expires_at: expiresAt } = before ?? redeem(state, user, reward, key)
    if (!before) notify(user.id, 'premium_redeemed')

    return { data: rewardsRecord(state, user), redemption: { rewardId, expiresAt, idempotent: !!before } }
  })
}

function redeem(state: State, user: User, reward: PremiumReward, key: string): Redemption {
  const premium = premiumOf(user)
  const refusal = rewardRefusal(premium, reward, pointsOf(state, user.id).balance)
  if (refusal) {
    const code = refusal.reason === 'missingPoints' ? 'INSUFFICIENT_POINTS' : 'PREMIUM_NOT_AN_UPGRADE'
    throw new Refusal(409, code, refusals[refusal.reason])
  }

  // Who has this tier already loses nothing of what is left.
  const from =
    premium.status === reward.tier && premium.expiresAt ? Date.parse(premium.expiresAt) : Date.now()
  const expires_at = new Date(from + reward.durationDays * day).toISOString()
  const redemption = { key, user_id: user.id, reward_id: reward.id, expires_at }
  state.redemptions.push(redemption)
  user.premium_status = reward.tier
  user.hidden.premium_expires_at = expires_at
  const bought = { referenceType: 'reward', referenceId: reward.id }
  addPoints(state, user.id, { type: 'redemption', amount: -reward.points, ...bought })
  return redemption
}

/** The client reckons all of it again, and refuses the whole reply for one difference. */
function rewardsRecord(state: State, user: User) {
  const premium = premiumOf(user)
  const points = pointsOf(state, user.id)
  return {
    referralCode: user.referral_code,
    ...points,
    referralCount: [...state.users.values()].filter(({ hidden }) => hidden.invited_by === user.id).length,
    referralRewardPoints: referralPoints,
    currency: 'bonus_points',
    moneyEquivalent: null,
    progress: computePremiumProgress(user.total_helps_given),
    premium: { ...premium, label: premium.status && labelOf(premium.status), source: null },
    rewards: PREMIUM_REWARDS.map(reward => {
      const refusal = rewardRefusal(premium, reward, points.balance)
      const unavailableReason = refusal && refusals[refusal.reason]
      return { ...reward, label: labelOf(reward.tier), canRedeem: !refusal, unavailableReason }
    }),
    benefits: [badge, priority],
    tierBenefits: {
      bronze: [badge, priority],
      silver: [badge, priority],
      gold: [badge, priority],
      diamond: [badge, priority, 'Назначает только администратор'],
    },
    permanentPremium: {
      ...Object.fromEntries(PERMANENT_PREMIUM_THRESHOLDS.map(({ tier, helps }) => [tier, helps])),
      unit: 'completed_helps',
    },
    recentTransactions: pointsEntries(state, user.id)
      .slice(0, 20)
      .map(({ user_id: _, ...entry }) => entry),
  }
}
