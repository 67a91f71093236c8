import * as v from 'valibot'
import { anyId, defineContract, lenient, object, time } from '@/lib/defineContract'
import { isRecord } from '@/lib/unknown'
import { ADMIN_ROLES } from '../access/adminAccess'

const text = (shortest: number, longest: number) =>
  v.pipe(v.string(), v.trim(), v.minLength(shortest), v.maxLength(longest))

const Permissions = v.pipe(
  v.custom<Record<string, boolean>>(isRecord),
  v.record(v.pipe(v.string(), v.regex(/^[a-z][\w.:-]{0,63}$/i)), v.boolean()),
  v.maxEntries(64),
)

const Profile = object({
  id: v.pipe(anyId, v.maxLength(160)),
  username: text(1, 100),
  full_name: lenient(v.string()),
  email: v.nullish(text(3, 320), null),
  role: v.pipe(v.string(), v.trim(), v.picklist(ADMIN_ROLES)),
  permissions: Permissions,
  last_login: v.pipe(
    v.nullish(v.union([v.literal(''), time])),
    v.transform(moment => (moment ? new Date(moment).toISOString() : null)),
  ),
})

export const ADMIN_LOGIN_CONTRACT_INVALID = 'ADMIN_LOGIN_CONTRACT_INVALID'

/** What the service answers to an administrator's sign-in. */
export const AdminSignInContract = defineContract(
  ADMIN_LOGIN_CONTRACT_INVALID,
  v.pipe(
    object({
      success: v.literal(true),
      token: v.pipe(v.string(), v.minLength(20), v.maxLength(8192), v.regex(/^[\w-]+\.[\w-]+\.[\w-]+$/)),
      admin: Profile,
      /** Given after a recovery code: for so long a new authenticator can be set up. */
      recoverySetupExpiresInSeconds: v.optional(
        v.pipe(v.number(), v.integer(), v.minValue(1), v.maxValue(300)),
      ),
    }),
    v.check(
      ({ admin, recoverySetupExpiresInSeconds }) =>
        recoverySetupExpiresInSeconds === undefined || admin.role === 'super_admin',
    ),
  ),
)
