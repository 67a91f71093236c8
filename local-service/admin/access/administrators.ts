/*
 * Lists, creates, changes and deletes administrators, behind the super_admin check. The handlers
 * that change something make their refusals first, so a refused request leaves everything as it
 * was; then they alter the account in the shared state directly and note the act. Losing rights or
 * being deleted also goes through signOut, so that a session opened with the former rights doesn't
 * go on.
 */
import * as v from 'valibot'
import { email } from '../../fields'
import { notFound, Refusal } from '../../refusal'
import type { Service } from '../../service'
import { addActivity, isActive } from '../mcp/records'
import {
  addAdmin,
  adminRecord,
  hasFewerRights,
  presentAdmins,
  rightsOf,
  type AdminAccount,
} from './administrator'

const profile = {
  full_name: v.pipe(v.string(), v.trim(), v.nonEmpty('Введите имя'), v.maxLength(255, 'Имя слишком длинное')),
  /** They sign in with it, and the sign-in takes no longer one. */
  email: v.pipe(email, v.maxLength(100, 'Email длиннее 100 символов')),
  role: v.picklist(['super_admin', 'admin', 'moderator']),
}
const Profile = v.object(profile)
const NewAdmin = v.object({
  ...profile,
  password: v.pipe(
    v.string(),
    v.minLength(12, 'Пароль короче 12 символов'),
    v.maxLength(128, 'Пароль длиннее 128 символов'),
  ),
})

const kept = (message: string) => new Refusal(409, 'WRONG_STATE', message)

/** Who may do what in the administration. Whatever they do to each other, one of them can always come in. */
export function adminAccounts({ admin, state, tokens, live }: Service) {
  const owners = admin('super_admin')

  const record = (account: AdminAccount) => ({ ...adminRecord(account), is_active: !account.locked })
  const note = ({ id }: AdminAccount, action: string, account: AdminAccount) =>
    addActivity(state, {
      actor_type: 'admin',
      admin_id: id,
      action,
      details: { account_id: account.id, email: account.email, role: account.role },
    })

  function findPresent(id?: string): AdminAccount {
    const account = presentAdmins(state).find(account => account.id === id)
    if (!account) throw notFound()
    return account
  }
  // Both fields are compared because both serve to sign in. The owner is left out, or saving an
  // unchanged e-mail would be refused; deleted accounts don't count, so their address is free
  // again.
  function refuseTaken(email: string, owner?: AdminAccount) {
    const isTaken = presentAdmins(state).some(
      account => account !== owner && [account.email, account.username].includes(email),
    )
    if (isTaken) throw new Refusal(409, 'EMAIL_TAKEN', 'Этот email уже занят другим администратором')
  }
  // A locked super-administrator can't sign in, so doesn't count as another.
  const isLastOwner = (account: AdminAccount) =>
    !presentAdmins(state).some(other => other !== account && other.role === 'super_admin' && !other.locked)

  function signOut({ id }: AdminAccount) {
    tokens.endAdmins(id)
    live.closeAdmin(id)
  }

  owners('GET', '/admin/admins', () => ({ admins: presentAdmins(state).map(record) }))

  owners('POST', '/admin/admins', NewAdmin, ({ admin, input }) => {
    // addAdmin spreads the rest onto the account, so a password left in it would be stored in
    // plain text.
    const { password, ...wish } = input
    refuseTaken(wish.email)
    const account = addAdmin(state, { ...wish, username: wish.email }, password)
    note(admin, 'admin_create', account)
    return { admin: record(account) }
  })

  owners('PUT', '/admin/admins/:id', Profile, ({ admin, params, input }) => {
    const account = findPresent(params.id)
    const { role, email, full_name } = input
    refuseTaken(email, account)
    if (role !== account.role) {
      if (account === admin) throw kept('Собственную роль изменить нельзя')
      if (account.role === 'super_admin' && isLastOwner(account))
        throw kept('Это последний супер-администратор')
      // Going from super_admin to admin ends the session; from moderator to admin keeps it. The
      // comparison needs the former role, so it runs before the next line.
      if (hasFewerRights(role, account.role)) signOut(account)
      Object.assign(account, rightsOf(role))
    }
    // Whoever signs in with the e-mail does so with the new one. One's own keeps the old one, too: a slip of the fingers
    // would shut out the only person who could mend it.
    if (account !== admin && account.username === account.email) account.username = email
    // Comes after the username check, which needs the former e-mail.
    Object.assign(account, { email, full_name })
    note(admin, 'admin_update', account)
    return { admin: record(account) }
  })

  owners('DELETE', '/admin/admins/:id', ({ admin, params }) => {
    const account = findPresent(params.id)
    if (account === admin) throw kept('Собственную учётную запись удалить нельзя')
    if (account.role === 'super_admin')
      throw kept('Супер-администратора удалить нельзя: сначала измените его роль')
    // The entry stays in the map: a new id is the map's size plus one, so removing an entry could
    // hand out an id already in use.
    account.is_deleted = true
    signOut(account)
    const revoked_at = new Date().toISOString()
    for (const token of state.mcpTokens.values()) {
      // An inactive token is skipped, so an earlier revoked_at isn't overwritten.
      if (token.admin_id === account.id && isActive(token)) Object.assign(token, { revoked_at })
    }
    note(admin, 'admin_delete', account)
  })
}
