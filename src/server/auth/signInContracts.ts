import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, object } from '@/lib/defineContract'
import { decodeJwtPayload, normalizeAccountId, normalizeSignInId } from './tokens'
import type { User } from './user'

interface TokenClaims {
  readonly token: string
  readonly userId: string
  readonly sessionId: string
}

/** What a token of a fresh sign-in must say, or null when it isn't one. */
export function readTokenClaims(token: unknown): TokenClaims | null {
  if (typeof token !== 'string' || token.length < 16 || token.length > 8192) return null
  if (!/^[\w-]+\.[\w-]+\.[\w-]+$/.test(token)) return null
  const payload = decodeJwtPayload(token)
  const { sub, id, user_id, userId: other, sid, exp } = payload ?? {}
  const userId = normalizeAccountId(typeof sub === 'string' ? sub : (id ?? user_id ?? other))
  const sessionId = normalizeSignInId(sid)
  const expires = Number.isSafeInteger(exp) && Number(exp) > 0
  return userId && sessionId && expires ? { token, userId, sessionId } : null
}

const token = v.custom<string>(value => readTokenClaims(value) !== null)
const filled = v.custom<string>(value => typeof value === 'string' && value.trim() !== '')

const Account = v.intersect([
  object({
    id: v.custom<string>(id => typeof id === 'string' && normalizeAccountId(id) !== null),
    is_active: v.literal(true),
  }),
  // Somebody whom the service can reach.
  v.union([object({ email: filled }), object({ phone: filled })]),
])

const LOGIN = 'LOGIN_SUCCESS_CONTRACT_INVALID'
const REASONS = {
  'data.user': 'USER',
  'data.accessToken': 'ACCESS_TOKEN',
  'data.refreshToken': 'REFRESH_TOKEN',
}

const Login = defineContract(
  LOGIN,
  object({
    success: v.literal(true),
    data: object({ user: Account, accessToken: token, refreshToken: token }),
  }),
  field => {
    const reason = Object.entries(REASONS).find(([path]) => field?.startsWith(path))
    return `${LOGIN}: ${reason?.[1] ?? 'ENVELOPE'}`
  },
)

interface AcceptedSignIn {
  readonly accessToken: string
  readonly refreshToken: string
  readonly user: User
}

/** Nobody is signed in by a reply that leaves a doubt about who it is. */
export function parseLoginSuccess(reply: unknown): AcceptedSignIn {
  const { user, accessToken, refreshToken, ...data } = Login.parse(reply).data
  const access = readTokenClaims(accessToken)
  const renewal = readTokenClaims(refreshToken)
  const refuse = (reason: string) => codedError(LOGIN, `${LOGIN}: ${reason}`)

  if (access?.userId !== user.id || renewal?.userId !== user.id) throw refuse('IDENTITY')
  if (access.sessionId !== renewal.sessionId) throw refuse('SESSION')
  if ('token' in data && data.token !== accessToken) throw refuse('TOKEN_ALIAS')
  return { accessToken, refreshToken, user }
}

const REGISTRATION = 'REGISTRATION_SUCCESS_CONTRACT_INVALID'
const Registration = defineContract(
  REGISTRATION,
  object({ data: object({ emailVerificationSent: v.boolean() }) }),
  () => `${REGISTRATION}: EMAIL_VERIFICATION`,
)

export function parseRegistrationSuccess(
  reply: unknown,
): AcceptedSignIn & { readonly emailVerificationSent: boolean } {
  let signIn: AcceptedSignIn
  try {
    signIn = parseLoginSuccess(reply)
  } catch {
    throw codedError(REGISTRATION, `${REGISTRATION}: IDENTITY`)
  }
  return { ...signIn, emailVerificationSent: Registration.parse(reply).data.emailVerificationSent }
}

/** A confirmation that says something to the person, and nothing about whether the account exists. */
function defineConfirmation(code: string, messageReason: string) {
  const message = v.pipe(v.string(), v.trim(), v.minLength(1), v.maxLength(1024))
  const contract = defineContract(code, object({ success: v.literal(true), message }), field =>
    field === 'message' ? `${code}: ${messageReason}` : `${code}: ENVELOPE`,
  )
  return (reply: unknown): { readonly accepted: true } => {
    contract.parse(reply)
    return { accepted: true }
  }
}

export const parseForgotPasswordSuccess = defineConfirmation(
  'FORGOT_PASSWORD_SUCCESS_CONTRACT_INVALID',
  'GENERIC_MESSAGE',
)
export const parseResetPasswordSuccess = defineConfirmation(
  'RESET_PASSWORD_SUCCESS_CONTRACT_INVALID',
  'SUCCESS_MESSAGE',
)
