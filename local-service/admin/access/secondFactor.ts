import * as v from 'valibot'
import { checkPassword } from '../../accounts/passwords'
import { invalid, Refusal } from '../../refusal'
import type { AdminAccount } from './administrator'
import { isCodeOf } from './totp'

/** An account has a second factor with an authenticator, or with the fixed code of the demonstration. */
export const hasSecondFactor = ({ two_factor_code, hidden }: AdminAccount) =>
  two_factor_code !== null || hidden.totp_secret !== null

export const isSecondFactor = ({ two_factor_code, hidden }: AdminAccount, code: string) =>
  (two_factor_code !== null && code === two_factor_code) ||
  (hidden.totp_secret !== null && isCodeOf(hidden.totp_secret, code))

export const REPLACEMENT_SECONDS = 300

/** Whether it was one of the account's, with or without its hyphens. The authenticator can be replaced now. */
export function spendRecoveryCode({ hidden }: AdminAccount, sent: string): boolean {
  const plain = (code: string) => code.replaceAll('-', '').toUpperCase()
  const left = hidden.recovery_codes.filter(code => plain(code) !== plain(sent))
  if (left.length === hidden.recovery_codes.length) return false
  hidden.recovery_codes = left
  hidden.replaceable_until = Date.now() + REPLACEMENT_SECONDS * 1000
  return true
}

/** Beside a step that could do much harm. */
export const StepUp = {
  confirmation: v.optional(v.string()),
  reauth_password: v.optional(v.string(), ''),
  reauth_two_factor_code: v.optional(v.string(), ''),
}

/** Lets somebody do what could do much harm only when it is certainly them, and meant. */
export function stepUp(
  admin: AdminAccount,
  marker: string,
  sent: { confirmation?: string; reauth_password: string; reauth_two_factor_code: string },
) {
  if (sent.confirmation !== marker) throw invalid('Подтвердите действие')
  if (!hasSecondFactor(admin)) {
    throw new Refusal(403, 'TWO_FACTOR_REQUIRED', 'Сначала включите двухфакторную защиту')
  }
  checkAgain(admin, sent.reauth_password, sent.reauth_two_factor_code)
}

/** Whether it is still the person who has signed in. */
export function checkAgain(admin: AdminAccount, password: string, code: string) {
  if (checkPassword(password, admin.hidden.password) && isSecondFactor(admin, code)) return
  throw new Refusal(403, 'REAUTH_FAILED', 'Неверный пароль или код')
}
