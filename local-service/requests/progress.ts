/*
 * Estimates the price of a help and turns helpers' XP into levels, progress and ranks. `earnXp` is
 * the way in for other modules: it raises the XP and keeps the stored `helper_level` in step. The
 * progress routes derive the level from the XP on each call, while leaderboard entries show the
 * stored one, so XP changed without `earnXp` can make the two differ.
 */
import * as v from 'valibot'
import { queryNumber, rowsUpTo } from '../fields'
import { find } from '../refusal'
import type { Service } from '../service'
import type { HelperLevel, State, User } from '../state'

/** The levels of helpers, each with the XP it begins at. */
const levels: { key: HelperLevel; from: number }[] = [
  { key: 'novice', from: 0 },
  { key: 'experienced', from: 100 },
  { key: 'master', from: 500 },
  { key: 'road_hero', from: 2000 },
]

const badges = [
  { id: 'verified', icon: '✅', label: 'Проверенный помощник', has: (user: User) => user.is_verified },
  { id: 'mechanic', icon: '🔧', label: 'Автослесарь', has: (user: User) => user.is_mechanic },
  { id: 'high_rating', icon: '⭐', label: 'Высокий рейтинг', has: (user: User) => user.rating >= 4.8 },
]

/**
 * Relies on `levels` being sorted upwards and starting at 0: the last entry not above the XP wins,
 * so 499 gives `experienced` and 500 gives `master`. Negative XP would find nothing and break the
 * assertion.
 */
const levelAt = (xp: number) => levels.findLast(level => xp >= level.from)!

/** Adds to what a helper has earned; a new level is announced to them. */
export function earnXp({ live, notify }: Service, helper: User, xp: number) {
  helper.helper_xp += xp
  const level = levelAt(helper.helper_xp).key
  // Without this return each gain would be announced as a new level. A gain that crosses two
  // thresholds announces just the higher level.
  if (level === helper.helper_level) return
  helper.helper_level = level
  live.to(helper.id, 'gamification:level_up', { user_id: helper.id, new_level: level, xp: helper.helper_xp })
  notify(helper.id, 'level_up', { data: { user_id: helper.id } })
}

const basePrices = new Map([
  ['towing', 1500],
  ['sober_driver', 1500],
  ['fuel', 1000],
])
const basePrice = 500
const pricePerKm = 20
/**
 * Serves both as a part of the recommended price and as the spread around it, so `min_price` is
 * exactly base plus distance: 1748 for 12.4 km of towing, with 1948 recommended and 2148 at most.
 */
const margin = 200

/**
 * The default is the text '0' because it passes through `queryNumber` like a value from the query.
 * Flags not declared here are dropped.
 */
const Trip = v.object({
  problem_type: v.pipe(v.string(), v.nonEmpty()),
  distance_km: v.optional(v.pipe(queryNumber, v.minValue(0)), '0'),
})
const days = { week: 7, month: 30, all: Infinity }
/**
 * The periods must match the keys of `days`, where the handler looks them up.
 */
const Board = v.object({
  period: v.optional(v.picklist(['week', 'month', 'all']), 'week'),
  limit: v.optional(rowsUpTo(100), '50'),
})

/** What a help should cost, and how far helpers have come. */
export function progress({ route, state }: Service) {
  route('GET', '/smart/price-calculator', Trip, ({ input }) => {
    const { problem_type, distance_km } = input
    const base_price = basePrices.get(problem_type) ?? basePrice
    const distance_price = Math.round(pricePerKm * distance_km)
    const recommended_price = base_price + margin + distance_price
    return {
      data: {
        problem_type,
        base_price,
        distance_km,
        distance_price,
        recommended_price,
        min_price: recommended_price - margin,
        max_price: recommended_price + margin,
        multipliers: { night: 1, weekend: 1, region: 1 },
      },
    }
  })

  route('POST', '/smart/progress/reconcile', ({ user }) => ({ data: progressRecord(user) }))

  route('GET', '/smart/progress/:id', ({ params }) => ({
    data: progressRecord(find(state.users, params.id)),
  }))

  route('GET', '/smart/leaderboard', Board, ({ user, input }) => {
    const { period, limit } = input
    const helpers = [...state.users.values()]
      .filter(helper => hasHelped(state, helper, days[period]))
      .sort((a, b) => b.helper_xp - a.helper_xp)
    // Ranks are given before the list is cut to `limit`, so the caller's place is found even below
    // the cut. Equal XP still get successive ranks, in the order of `state.users`.
    const entries = helpers.map((helper, index) => ({ ...entry(helper), rank: index + 1 }))
    const my_position = entries.find(({ user_id }) => user_id === user.id) ?? null
    return { data: { period, limit, leaderboard: entries.slice(0, limit), my_position } }
  })
}

function progressRecord(user: User) {
  const level = levelAt(user.helper_xp)
  // Past the last level this is undefined, which gives 0 XP to go and a share of 1.
  const next = levels[levels.indexOf(level) + 1]
  const share = next ? (user.helper_xp - level.from) / (next.from - level.from) : 1
  return {
    user_id: user.id,
    level: level.key,
    xp: user.helper_xp,
    xp_to_next_level: next ? next.from - user.helper_xp : 0,
    progress_percent: Math.floor(100 * share),
    next_level: next ? { key: next.key } : null,
    total_helps: user.total_helps_given,
    rating: user.rating,
    total_ratings: user.hidden.ratings,
    badges: badges.filter(badge => badge.has(user)).map(({ id, icon, label }) => ({ id, icon, label })),
  }
}

/** Whether somebody has helped in the last days; a finished request hardly changes any more. */
function hasHelped(state: State, helper: User, days: number) {
  // For all time the helper's own counter decides; the stored requests are not consulted.
  if (days === Infinity) return helper.total_helps_given > 0
  const since = Date.now() - days * 24 * 60 * 60 * 1000
  return [...state.requests.values()].some(
    ({ helper_id, status, updated_at }) =>
      helper_id === helper.id && status === 'completed' && Date.parse(updated_at) > since,
  )
}

function entry(helper: User) {
  // The first word becomes the first name and all the rest the last name, which is empty for a
  // single word.
  const [first_name = '', ...rest] = helper.full_name.split(' ')
  return {
    user_id: helper.id,
    first_name,
    last_name: rest.join(' '),
    avatar_url: helper.avatar_url,
    rating: helper.rating,
    helps_count: helper.total_helps_given,
    level: helper.helper_level,
    xp: helper.helper_xp,
    is_verified: helper.is_verified,
  }
}
