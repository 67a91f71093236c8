import { mistake } from './signInErrors'

/** What proves, beside the password, who somebody is. */
export type SecondFactor = 'twoFactorCode' | 'recoveryCode'

interface Given {
  username: string
  password: string
  code: string
}

const isBetween = (text: string, longest: number) => text.length > 0 && text.length <= longest
const FORMS = { twoFactorCode: /^\d{6}$/, recoveryCode: /^[\dA-F]{32}$|^[\dA-F]{8}(-[\dA-F]{8}){3}$/ }

/** What the form sends, or an error when it isn't fit to be sent. */
export function signInBody({ username, password, code }: Given, factor: SecondFactor | null) {
  const body = { username: username.trim(), password }
  if (!isBetween(body.username, 100) || !isBetween(password, 128)) throw mistake('invalidInput')
  if (!factor) return body
  const sent = factor === 'recoveryCode' ? code.trim().toUpperCase() : code
  if (!FORMS[factor].test(sent)) throw mistake('invalidTwoFactor', 'code')
  return { ...body, [factor]: sent }
}
