import { hashPassword } from '../passwords'
import type { AdminRight } from '../routes'
import type { AdminAccount, State } from '../state'

type Role = AdminAccount['role']

const supports: AdminRight[] = ['system_diagnostics', 'user_management', 'logs_access']
const rights: Record<Role, AdminRight[]> = {
  moderator: ['user_management'],
  admin: supports,
  super_admin: [...supports, 'system_settings', 'database_management'],
}
/** From the fewest rights to the most. */
const roles = Object.keys(rights)
export const hasFewerRights = (role: Role, before: Role) => roles.indexOf(role) < roles.indexOf(before)

export const rightsOf = (role: Role) => ({
  role,
  permissions: Object.fromEntries(rights[role].map(right => [right, true])),
})

type Wish = Pick<AdminAccount, 'username' | 'email' | 'full_name' | 'role'>

/** A new administrator, who can sign in with this password from now on. */
export function addAdmin(state: State, { role, ...wish }: Wish, password: string): AdminAccount {
  const account: AdminAccount = {
    id: String(state.admins.size + 1),
    ...wish,
    ...rightsOf(role),
    last_login: null,
    locked: false,
    is_deleted: false,
    two_factor_code: null,
    hidden: {
      password: hashPassword(password),
      totp_secret: null,
      recovery_codes: [],
      totp_setup: null,
      replaceable_until: 0,
    },
  }
  state.admins.set(account.id, account)
  return account
}

/** Those who can still sign in. */
export const presentAdmins = ({ admins }: State) => [...admins.values()].filter(admin => !admin.is_deleted)
