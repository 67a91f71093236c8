import * as v from 'valibot'
import { checkPassword } from './passwords'
import { invalid, Refusal } from './refusal'
import type { AdminAccount } from './state'
import { isCodeOf } from './totp'

/** An account has a second factor with an authenticator, or with the fixed code of the demonstration. */
export const hasSecondFactor = ({ two_factor_code, hidden }: AdminAccount) =>
  two_factor_code !== null || hidden.totp_secret !== null

export const isSecondFactor = ({ two_factor_code, hidden }: AdminAccount, code: string) =>
  (two_factor_code !== null && code === two_factor_code) ||
  (hidden.totp_secret !== null && isCodeOf(hidden.totp_secret, code))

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
  const isPassword = checkPassword(sent.reauth_password, admin.hidden.password)
  if (!isPassword || !isSecondFactor(admin, sent.reauth_two_factor_code)) {
    throw new Refusal(403, 'REAUTH_FAILED', 'Неверный пароль или код')
  }
}
