import * as v from 'valibot'
import {
  countOrZero,
  defineContract,
  eitherCaseObject,
  numeric,
  object,
  time,
  trimmedText,
  wholeNumber,
} from '@/lib/defineContract'
import { PREMIUM_TIERS } from '@/profile/rewards/premiumRewards'
import { adminRequest, type AdminRequestOptions } from '../../frame/adminRequest'
import {
  blankAsNull,
  fitsPage,
  listQuery,
  Pagination,
  rowsWithUniqueIds,
  type ListFilters,
} from '../../frame/listReplies'

/** Somebody who has an account, as operators see them. */
export const AdminUser = eitherCaseObject({
  id: v.pipe(v.string(), v.trim(), v.nonEmpty(), v.maxLength(128)),
  full_name: trimmedText,
  email: v.pipe(
    trimmedText,
    v.transform(email => email && email.toLowerCase()),
  ),
  phone: trimmedText,
  avatar_url: trimmedText,
  created_at: time,
  last_login: blankAsNull(time),
  is_active: v.boolean(),
  is_verified: v.boolean(),
  rating: v.nullish(v.pipe(numeric, v.minValue(0), v.maxValue(5)), 0),
  total_ratings: countOrZero,
  total_helps_given: countOrZero,
  premium_status: blankAsNull(v.picklist(PREMIUM_TIERS)),
  premium_status_expires: blankAsNull(time),
  premium_status_granted_by: trimmedText,
  premium_status_granted_at: blankAsNull(time),
  car_brand: trimmedText,
  car_model: trimmedText,
  car_number: trimmedText,
})
export type AdminUser = v.InferOutput<typeof AdminUser>

/** Counts everybody whom the filters have found, not only those of the page. */
const Summary = v.pipe(
  object({
    total: wholeNumber,
    active: wholeNumber,
    blocked: wholeNumber,
    premium: object(v.entriesFromList(PREMIUM_TIERS, wholeNumber)),
  }),
  v.check(({ total, active, blocked, premium }) => {
    const withPremium = Object.values(premium).reduce((sum, one) => sum + one, 0)
    return active + blocked === total && withPremium <= total
  }),
)

const List = defineContract(
  'ADMIN_USERS_INVALID',
  v.pipe(
    object({ users: rowsWithUniqueIds(AdminUser), summary: Summary, pagination: Pagination }),
    v.check(({ users, pagination }) => fitsPage(users, pagination)),
  ),
)
export function parseAdminUserList(reply: unknown) {
  const { users: rows, summary, pagination } = List.read(reply)
  return { rows, summary, ...pagination }
}
export const fetchUsers = async (wanted: ListFilters, how?: AdminRequestOptions) =>
  parseAdminUserList(await adminRequest(`/admin/users?${listQuery(wanted)}`, how))

const Changed = defineContract('ADMIN_USER_INVALID', object({ user: AdminUser }))
/** What the service knows of somebody after a change. */
export const parseSavedUser = (reply: unknown): AdminUser => Changed.read(reply).user
