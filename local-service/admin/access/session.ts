/*
 * Signs administrators in and out and gives them their own record. A sign-in checks name and
 * password, then the lock, then a recovery code or the second factor, and only after that stores
 * the time, writes the log and issues a token. The order matters: a recovery code is used up once
 * accepted, so a wrong password or a locked account must fail before it.
 */
import * as v from 'valibot'
import { checkPassword } from '../../accounts/passwords'
import { Refusal } from '../../refusal'
import { refuseLocked } from '../../routes'
import type { Service } from '../../service'
import { writeLog } from '../system/serverLog'
import { adminRecord, presentAdmins, type AdminAccount } from './administrator'
import { hasSecondFactor, isSecondFactor, REPLACEMENT_SECONDS, spendRecoveryCode } from './secondFactor'

const Login = v.object({
  username: v.string(),
  password: v.string(),
  twoFactorCode: v.optional(v.string()),
  recoveryCode: v.optional(v.string()),
})

/** How administrators sign in; they have accounts of their own. */
export function adminSession({ open, admin, state, tokens, live }: Service) {
  open('POST', '/admin/login', Login, ({ input }) => {
    const name = input.username.toLowerCase()
    const account = presentAdmins(state).find(({ username, email }) => [username, email].includes(name))
    // An unknown name and a wrong password get the same answer, so it doesn't tell which names
    // exist.
    if (!account || !checkPassword(input.password, account.hidden.password)) {
      throw new Refusal(401, 'INVALID_CREDENTIALS', 'Неверное имя или пароль')
    }
    refuseLocked(account)
    const hasRecovered = spendRecoveryCode(account, input.recoveryCode ?? '')
    // What was sent as recoveryCode but isn't one is still tried as the second factor, unless
    // twoFactorCode came too.
    if (!hasRecovered) checkSecondFactor(account, input.twoFactorCode ?? input.recoveryCode)

    account.last_login = new Date().toISOString()
    const data = { adminId: account.id, username: account.username, recovered: hasRecovered }
    writeLog(state, { level: 'INFO', category: 'auth', message: 'Вход администратора', data })
    // Without a recovery, spreading false adds no key to the reply.
    return {
      token: tokens.signInAdmin(account),
      admin: adminRecord(account),
      ...(hasRecovered && { recoverySetupExpiresInSeconds: REPLACEMENT_SECONDS }),
    }
  })

  admin()('GET', '/admin/profile', ({ admin: account }) => ({ admin: adminRecord(account) }))
  admin()('POST', '/admin/logout', ({ bearer }) => {
    tokens.endAdmin(bearer)
    live.closeAdmin(bearer!)
  })
}

/**
 * An account without a second factor passes at once. A missing or empty code gives 428, which asks
 * for one; a wrong code gives 401.
 */
function checkSecondFactor(account: AdminAccount, sent: string | null | undefined) {
  if (!hasSecondFactor(account) || (sent && isSecondFactor(account, sent))) return
  const more = { requiresTwoFactor: true }
  if (!sent) throw new Refusal(428, 'TWO_FACTOR_REQUIRED', 'Введите код подтверждения', more)
  throw new Refusal(401, 'TWO_FACTOR_INVALID', 'Неверный код подтверждения', more)
}
