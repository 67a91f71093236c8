import { hashPassword } from '../../accounts/passwords'
import type { AdminRight } from '../../routes'
import type { State } from '../../state'

export interface AdminAccount {
  id: string
  username: string
  email: string
  full_name: string
  role: 'super_admin' | 'admin' | 'moderator'
  permissions: Record<string, boolean>
  last_login: string | null
  locked: boolean
  /** Only their name is left, for whatever they have written. */
  is_deleted: boolean
  /** Always accepted, for demonstrations and tests. */
  two_factor_code: string | null
  hidden: {
    password: string
    totp_secret: string | null
    /** Each lets its owner in once, without the authenticator. */
    recovery_codes: string[]
    /** A new authenticator that hasn't shown its first code yet. */
    totp_setup: { secret: string; until: number } | null
    /** Until then the authenticator can be replaced: its owner has signed in with a recovery code. */
    replaceable_until: number
  }
}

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

/** An administrator as the panel knows them. */
export function adminRecord({ id, username, full_name, email, role, permissions, last_login }: AdminAccount) {
  return { id, username, full_name, email, role, permissions, last_login }
}
