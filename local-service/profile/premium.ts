import { randomUUID } from 'node:crypto'
import {
  computePremiumProgress,
  PERMANENT_PREMIUM_THRESHOLDS,
  PREMIUM_TIER_RANK,
  type PremiumTier,
} from '../../src/profile/rewards/premiumRewards'
import type { Service } from '../service'
import type { State, User } from '../state'

/** Points that were exchanged for Premium. */
export interface Redemption {
  /** By which a repeated request is known. */
  key: string
  user_id: string
  reward_id: string
  expires_at: string
}

/** Points that somebody got or, below 0, spent. */
export interface PointsEntry {
  id: string
  user_id: string
  type: string
  amount: number
  balanceAfter: number
  referenceType: string | null
  referenceId: string | null
  metadata: object
  createdAt: string
}

/** What an inviter gets. */
export const referralPoints = 50

const rankOf = (tier: PremiumTier | null) => (tier ? PREMIUM_TIER_RANK[tier] : 0)

/** What somebody was given or has bought, as long as it lasts: not what their helps have earned them. */
export function givenPremium({ premium_status, hidden }: User) {
  const { premium_expires_at } = hidden
  const isOver = premium_expires_at !== null && Date.parse(premium_expires_at) <= Date.now()
  return isOver ? null : premium_status
}

/** The Premium that somebody has now: earned by helping for good, or a higher one, mostly for a time. */
export function premiumOf(user: User) {
  const { currentTier: earnedTier } = computePremiumProgress(user.total_helps_given)
  const given = givenPremium(user)
  if (rankOf(given) <= rankOf(earnedTier)) {
    return { status: earnedTier, earnedTier, isPermanent: earnedTier !== null, expiresAt: null }
  }
  const { premium_expires_at: expiresAt } = user.hidden
  return { status: given, earnedTier, isPermanent: expiresAt === null, expiresAt }
}

/** It is sent wherever people are shown. */
export const premiumStatus = (user: User) => premiumOf(user).status

/** Newest first. */
export const pointsEntries = (state: State, userId: string) =>
  state.pointsEntries.filter(entry => entry.user_id === userId).reverse()

export function pointsOf(state: State, userId: string) {
  const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0)
  const amounts = pointsEntries(state, userId).map(({ amount }) => amount)
  const totalEarned = sum(amounts.filter(amount => amount > 0))
  const totalSpent = -sum(amounts.filter(amount => amount < 0))
  return { balance: totalEarned - totalSpent, totalEarned, totalSpent }
}

type Change = Pick<PointsEntry, 'type' | 'amount' | 'referenceType' | 'referenceId'>

export function addPoints(
  state: State,
  userId: string,
  change: Change,
  createdAt = new Date().toISOString(),
) {
  state.pointsEntries.push({
    id: randomUUID(),
    user_id: userId,
    ...change,
    balanceAfter: pointsOf(state, userId).balance + change.amount,
    metadata: {},
    createdAt,
  })
}

/** What a completed help brings besides experience: a tier for good, and points for whoever has invited the helper. */
export function rewardHelp({ state, notify }: Service, helper: User) {
  const helps = helper.total_helps_given
  if (PERMANENT_PREMIUM_THRESHOLDS.some(threshold => threshold.helps === helps)) {
    notify(helper.id, 'premium_earned')
  }
  const inviter = helper.hidden.invited_by
  if (inviter === null || helps > 1) return
  const invited = { referenceType: 'user', referenceId: helper.id }
  addPoints(state, inviter, { type: 'referral', amount: referralPoints, ...invited })
  notify(inviter, 'referral_points', {
    sender: helper,
    amount: referralPoints,
    data: { user_id: helper.id },
  })
}
