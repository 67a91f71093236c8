import * as v from 'valibot'
import { anyId, defineContract, object, trimmedText } from '@/lib/defineContract'
import { ADMIN_ROLES } from '../../access/adminAccess'
import { rowsWithUniqueIds } from '../../frame/listReplies'

/** Somebody who works here. */
const AdminAccount = object({
  id: anyId,
  full_name: trimmedText,
  email: trimmedText,
  role: v.picklist(ADMIN_ROLES),
  last_login: v.optional(v.unknown()),
})
export type AdminAccount = v.InferOutput<typeof AdminAccount>

const INVALID = 'ADMIN_ACCOUNTS_INVALID'
const Accounts = defineContract(INVALID, object({ admins: rowsWithUniqueIds(AdminAccount) }))
export const parseAdminAccounts = (reply: unknown): AdminAccount[] => Accounts.read(reply).admins

/** The service has saved an account, whatever it says of it: only the list tells what it is now. */
export const assertAdminSaved = defineContract(INVALID, object({ admin: v.custom<unknown>(Boolean) })).read

export const formOf = (account?: AdminAccount) => ({
  full_name: account?.full_name ?? '',
  email: account?.email ?? '',
  role: account?.role ?? ('admin' as const),
  /** Only a new account is given one. */
  password: '',
})
export type AccountForm = ReturnType<typeof formOf>

const Profile = {
  full_name: v.pipe(v.string(), v.trim(), v.nonEmpty()),
  /** The sign-in takes no longer one. */
  email: v.pipe(v.string(), v.trim(), v.toLowerCase(), v.maxLength(100), v.regex(/^[^\s@]+@[^\s@]+$/)),
  role: v.picklist(ADMIN_ROLES),
}
const NewAccount = { ...Profile, password: v.pipe(v.string(), v.minLength(12), v.maxLength(128)) }

/** What of the form is sent, and the names of the fields that can't be. */
export function readAccountForm(form: AccountForm, isNew: boolean) {
  const { success, issues, output } = v.safeParse(v.object(isNew ? NewAccount : Profile), form)
  const wrong = issues?.map(issue => v.getDotPath(issue) ?? '') ?? []
  return success ? { body: output, wrong } : { wrong }
}
