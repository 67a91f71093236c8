import * as v from 'valibot'
import type { PremiumTier } from '../../../src/profile/rewards/premiumRewards'
import { rowsUpTo } from '../../fields'
import { givenPremium } from '../../profile/premium'
import { find } from '../../refusal'
import { responsesTo } from '../../requests/records'
import type { HelpRequest, State, User } from '../../state'
import type { AdminAccount } from '../access/administrator'

/* People and their requests, as operators see them. */

export const pageFields = {
  page: v.optional(rowsUpTo(1_000_000), '1'),
  limit: v.optional(rowsUpTo(200), '50'),
}

/** One page of a list; one that has gone is empty, and tells how many there are. */
export const pageOf = <Row>(all: Row[], { page, limit }: { page: number; limit: number }) => ({
  rows: all.slice((page - 1) * limit, page * limit),
  pagination: { total: all.length, page, limit, pages: Math.ceil(all.length / limit) },
})

/** Until the end of a day, or for good. */
export function givePremium(user: User, tier: PremiumTier | null, day: string | null, admin: AdminAccount) {
  user.premium_status = tier
  Object.assign(user.hidden, {
    premium_expires_at: tier && day && `${day.slice(0, 10)}T23:59:59.999Z`,
    premium_granted_by: tier && admin.username,
    premium_granted_at: tier && new Date().toISOString(),
  })
}

export function adminUserRecord(user: User) {
  const { id, full_name, email, phone, avatar_url, created_at, last_seen, is_active, is_verified } = user
  const { rating, total_helps_given, car_brand, car_model, car_number, hidden } = user
  return {
    id,
    full_name,
    email,
    phone,
    avatar_url,
    created_at,
    last_login: last_seen,
    is_active,
    is_verified,
    rating,
    total_ratings: hidden.ratings,
    total_helps_given,
    premium_status: givenPremium(user),
    premium_status_expires: hidden.premium_expires_at,
    premium_status_granted_by: hidden.premium_granted_by,
    premium_status_granted_at: hidden.premium_granted_at,
    car_brand,
    car_model,
    car_number,
  }
}

export function adminRequestRecord(state: State, request: HelpRequest) {
  const { id, problem_type, description, address, amount, latitude, longitude, status, created_at } = request
  const { id: user_id, full_name, email, phone } = find(state.users, request.user_id)
  return {
    id,
    problem_type,
    description,
    address,
    amount,
    latitude,
    longitude,
    status,
    responses_count: responsesTo(state, request).length,
    created_at,
    user: { id: user_id, full_name, email, phone },
  }
}
