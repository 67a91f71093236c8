import * as v from 'valibot'
import { adminUserRecord, givenPremium, pageFields, pageOf } from '../adminPeople'
import type { Service } from '../service'
import type { User } from '../state'
import { PREMIUM_TIERS } from '../../src/profile/rewards/premiumRewards'

const List = v.object({
  ...pageFields,
  sort: v.optional(v.picklist(['created_at', 'full_name', 'email', 'rating']), 'created_at'),
  search: v.optional(v.string(), ''),
  status: v.optional(v.picklist(['active', 'inactive'])),
  premium: v.optional(v.picklist(['none', ...PREMIUM_TIERS])),
})

/** Everybody who has an account, as operators look after them. */
export function adminUsers({ admin, state }: Service) {
  const operators = admin('user_management')

  operators('GET', '/admin/users', List, ({ input }) => {
    const { sort, search, status, premium } = input
    const words = search.trim().toLowerCase()
    const isMeant = (user: User) =>
      // A deleted account has no address any more.
      user.email !== '' &&
      (!words || user.id === words || [user.full_name, user.email, user.phone].some(has(words))) &&
      (!status || user.is_active === (status === 'active')) &&
      (!premium || (givenPremium(user) ?? 'none') === premium)
    const found = [...state.users.values()].filter(isMeant).sort(byField[sort])

    const { rows, pagination } = pageOf(found, input)
    const active = found.filter(({ is_active }) => is_active).length
    const tiers = found.map(givenPremium)
    const countOf = (tier: string) => tiers.filter(one => one === tier).length
    return {
      users: rows.map(adminUserRecord),
      pagination,
      summary: {
        total: found.length,
        active,
        blocked: found.length - active,
        premium: Object.fromEntries(PREMIUM_TIERS.map(tier => [tier, countOf(tier)])),
      },
    }
  })
}

const has = (words: string) => (text: string) => text.toLowerCase().includes(words)

const compare = (one: string, other: string) => (one < other ? -1 : Number(one > other))
const byField = {
  created_at: (one: User, other: User) => compare(other.created_at, one.created_at),
  rating: (one: User, other: User) => other.rating - one.rating,
  full_name: (one: User, other: User) => compare(one.full_name, other.full_name),
  email: (one: User, other: User) => compare(one.email, other.email),
}
