/*
 * Gives operators two routes over the accounts held in state: a filtered, sorted and paged list
 * with totals, and a partial edit of one person. The list narrows all users first and cuts the
 * page afterwards, so its totals cover everything found. The edit resolves the phone and checks
 * both contacts for other owners before its first write, then stores plain fields directly and
 * hands access and premium to their own functions.
 */
import * as v from 'valibot'
import { PREMIUM_TIERS } from '../../../src/profile/rewards/premiumRewards'
import { emailExists, phoneExists, setAccess } from '../../accounts/accounts'
import { accountOf, findPerson } from '../../accounts/people'
import { email, readPhone } from '../../fields'
import { givenPremium } from '../../profile/premium'
import type { Service } from '../../service'
import type { User } from '../../state'
import { adminUserRecord, givePremium, pageFields, pageOf } from './records'

const List = v.object({
  ...pageFields,
  sort: v.optional(v.picklist(['created_at', 'full_name', 'email', 'rating']), 'created_at'),
  search: v.optional(v.string(), ''),
  status: v.optional(v.picklist(['active', 'inactive'])),
  premium: v.optional(v.picklist(['none', ...PREMIUM_TIERS])),
})

const text = (longest: number) => v.nullable(v.pipe(v.string(), v.trim(), v.maxLength(longest)))
/**
 * An absent key leaves the value alone, while null clears it where the schema allows null. Unknown
 * keys are dropped by v.object, which matters because most of the result is assigned to the user
 * as it is.
 */
const Changes = v.partial(
  v.object({
    full_name: v.pipe(v.string(), v.trim(), v.nonEmpty(), v.maxLength(255)),
    email,
    phone: v.nullable(v.pipe(v.string(), v.regex(/^\+?\d{10,12}$/, 'Некорректный номер телефона'))),
    is_active: v.boolean(),
    is_verified: v.boolean(),
    rating: v.pipe(v.number(), v.minValue(0), v.maxValue(5)),
    total_helps_given: v.pipe(v.number(), v.integer(), v.minValue(0)),
    car_brand: text(100),
    car_model: text(100),
    car_number: text(20),
    premium_status: v.nullable(v.picklist(PREMIUM_TIERS)),
    premium_status_expires: v.nullable(v.pipe(v.string(), v.isoDate())),
  }),
)

/** Everybody who has an account, as operators look after them. */
export function adminUsers(service: Service) {
  const { admin, state } = service
  const operators = admin('user_management')

  operators('GET', '/admin/users', List, ({ input }) => {
    const { sort, search, status, premium } = input
    const words = search.trim().toLowerCase()
    // Filters combine with "and", and one that wasn't given lets everybody through. An id must
    // match whole, while name, email and phone match by any part.
    const isMeant = (user: User) =>
      // A deleted account has no address any more.
      user.email !== '' &&
      (!words || user.id === words || [user.full_name, user.email, user.phone].some(has(words))) &&
      (!status || user.is_active === (status === 'active')) &&
      (!premium || (givenPremium(user) ?? 'none') === premium)
    const found = [...state.users.values()].filter(isMeant).sort(byField[sort])

    const { rows, pagination } = pageOf(found, input)
    // Counted over all matches, not over the page: with 45 found and 20 shown, active and blocked
    // still add up to 45.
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

  operators('PUT', '/admin/users/:id', Changes, ({ admin, params, input }) => {
    const user = findPerson(state, params.id)
    const { phone: written, is_active, premium_status, premium_status_expires, ...fields } = input
    // Undefined keeps the stored number. Otherwise the form that readPhone gives wins, then the
    // text as written, and null ends as an empty string if readPhone gives nothing.
    const phone = written === undefined ? user.phone : (readPhone(written ?? '') ?? written ?? '')
    // Finding the same user isn't a conflict, so a form may send back an unchanged email or phone.
    const isTaken = (contact: string) => ![undefined, user].includes(accountOf(state, contact))
    if (fields.email && isTaken(fields.email)) throw emailExists()
    if (isTaken(phone)) throw phoneExists()

    // The messenger has confirmed the former number only.
    if (phone !== user.phone) Object.assign(user, { phone, phone_verified: false, telegram_verified: false })
    Object.assign(user, fields)
    // Keeps the sum of stars in step with the average: a rating of 4.5 over 10 ratings stores 45.
    if (fields.rating !== undefined) user.hidden.stars = fields.rating * user.hidden.ratings
    if (is_active !== undefined) setAccess(service, user, is_active)
    if (premium_status !== undefined) givePremium(user, premium_status, premium_status_expires ?? null, admin)
    return { user: adminUserRecord(user) }
  })
}

/**
 * Lowers only the text, so the words must come in lower case already.
 */
const has = (words: string) => (text: string) => text.toLowerCase().includes(words)

/**
 * Orders by code units, not by alphabet: "Ё" comes before "А". ISO dates in one format sort
 * correctly this way.
 */
const compare = (one: string, other: string) => (one < other ? -1 : Number(one > other))
const byField = {
  created_at: (one: User, other: User) => compare(other.created_at, one.created_at),
  rating: (one: User, other: User) => other.rating - one.rating,
  full_name: (one: User, other: User) => compare(one.full_name, other.full_name),
  email: (one: User, other: User) => compare(one.email, other.email),
}
