import * as v from 'valibot'
import { wholeNumber } from '@/lib/defineContract'
import { PREMIUM_TIERS } from '@/profile/rewards/premiumRewards'
import type { AdminUser } from './adminUser'

const text = (longest: number) => v.pipe(v.string(), v.trim(), v.maxLength(longest))
const orNone = v.transform((text: string) => text || null)
const isDay = (text: string) => {
  const time = Date.parse(text)
  return !text || (!isNaN(time) && new Date(time).toISOString().slice(0, 10) === text)
}

/** What can be written of somebody, and how it is sent. */
const fields = {
  full_name: v.pipe(text(255), v.nonEmpty()),
  email: v.pipe(text(254), v.toLowerCase(), v.regex(/^[^\s@]+@[^\s@]+\.[^\s@]+$/)),
  phone: v.pipe(
    v.string(),
    v.trim(),
    v.regex(/^(\+?\d{10,12})?$/),
    // Often a number is noted without its beginning. Nobody could sign in by it then.
    v.transform(phone => phone.replace(/^9\d{9}$/, '+7$&')),
    orNone,
  ),
  is_active: v.boolean(),
  is_verified: v.boolean(),
  rating: v.pipe(
    v.number(),
    v.minValue(0),
    v.maxValue(5),
    v.check(rating => Number(rating.toFixed(2)) === rating),
  ),
  total_helps_given: wholeNumber,
  car_brand: v.pipe(text(100), orNone),
  car_model: v.pipe(text(100), orNone),
  car_number: v.pipe(text(20), orNone),
  premium_status: v.nullable(v.picklist(PREMIUM_TIERS)),
  premium_status_expires: v.pipe(text(10), v.check(isDay), orNone),
}
export type UserField = keyof typeof fields
const names = Object.keys(fields) as UserField[]
const isPremium = (name: UserField) => name.startsWith('premium')

export const formOf = (user: AdminUser) => ({
  full_name: user.full_name ?? '',
  email: user.email ?? '',
  phone: user.phone ?? '',
  is_active: user.is_active,
  is_verified: user.is_verified,
  /** Empty while it is being written. */
  rating: user.rating as number | '',
  total_helps_given: user.total_helps_given as number | '',
  car_brand: user.car_brand ?? '',
  car_model: user.car_model ?? '',
  car_number: user.car_number ?? '',
  premium_status: user.premium_status,
  /** The last day that it holds. */
  premium_status_expires: user.premium_status_expires?.slice(0, 10) ?? '',
})
export type UserForm = ReturnType<typeof formOf>

/**
 * Only what has been changed, or the rest would go back to what the list showed a while ago. Premium and its end belong
 * together. `wrong` names the fields that can't be sent as they are.
 */
export function readUserChanges(user: AdminUser, form: UserForm) {
  const before = formOf(user)
  const now = { ...form, premium_status_expires: form.premium_status ? form.premium_status_expires : '' }
  const differs = (name: UserField) => now[name] !== before[name]
  const isPremiumChanged = names.some(name => isPremium(name) && differs(name))
  const changed = names.filter(name => (isPremium(name) ? isPremiumChanged : differs(name)))

  const written = Object.fromEntries(changed.map(name => [name, now[name]]))
  const { success, output, issues = [] } = v.safeParse(v.partial(v.object(fields)), written)
  return { body: success ? output : {}, wrong: issues.map(issue => v.getDotPath(issue) as UserField) }
}

/** Whether somebody else has changed one of these fields meanwhile, to something other than what is wanted. */
export function isOutdated(user: AdminUser, now: AdminUser, body: Partial<AdminUser>): boolean {
  const [before, current, wanted] = [user, now, { ...user, ...body }].map(formOf)
  return names.some(name => name in body && ![before![name], wanted![name]].includes(current![name]))
}
