import { codedError, hasCode } from '@/lib/codedError'
import { pause } from '@/lib/pause'
import { apiService } from '../api/apiService'
import type { RegistrationForm, SignInCredentials } from '../api/endpoints/account'
import { isExpectedAuthStatus } from '../api/requestErrors'
import type { Abortable } from '../api/requestOptions'
import t from '../failureTexts'
import { buildRegistrationAttribution, clearUtmParams } from '../campaign'
import { logger } from '../logger'
import { isAbortError, safeAuthErrorMetadata, throwIfAborted } from './authErrors'
import type { Session } from './session'
import type { createSignInCommit } from './signInCommit'
import {
  parseForgotPasswordSuccess,
  parseLoginSuccess,
  parseRegistrationSuccess,
  parseResetPasswordSuccess,
} from './signInContracts'
import type { SignInFollowUp } from './signInFollowUp'
import type { TokenPair } from './tokenRefresh'
import type { User } from './user'

/** Signing in and registering differ in these. */
interface Way {
  send(signal?: AbortSignal): Promise<unknown>
  read(reply: unknown): TokenPair & { user: User }
  /** What follows a success, without holding anything up. */
  follow(user: User): void
  failed: string
  neverTried: string
}

const NEVER_REPEATED = [
  'LOCAL_DATA_CLEANUP_FAILED',
  'LOGIN_SUCCESS_CONTRACT_INVALID',
  'REGISTRATION_SUCCESS_CONTRACT_INVALID',
]

export function createSignIn(
  session: Session,
  commitSignIn: ReturnType<typeof createSignInCommit>,
  followUp: SignInFollowUp,
) {
  const { user, token, isLoading, error, authBootstrapState, generation } = session

  /** The reply as it came, or null when another sign-in or a sign-out overtook this one. */
  async function signIn(
    way: Way,
    rememberMe: boolean,
    retries: number,
    signal?: AbortSignal,
  ): Promise<unknown> {
    if (token.value || user.value) {
      throw codedError('AUTH_SESSION_ACTIVE', 'An active session must be logged out before authentication', {
        userMessage: t('sessionActive'),
      })
    }
    throwIfAborted(signal)
    const mine = generation.advance()
    const isCurrent = () => generation.isCurrent(mine)
    isLoading.value = true
    error.value = null

    async function attempt() {
      const reply = await way.send(signal)
      if (!isCurrent()) return null
      throwIfAborted(signal)
      const accepted = way.read(reply)
      if (!(await commitSignIn({ ...accepted, rememberMe }, () => isCurrent() && !signal?.aborted))) {
        if (isCurrent()) throwIfAborted(signal)
        return null
      }
      authBootstrapState.value = 'verified'
      isLoading.value = false
      way.follow(accepted.user)
      return reply
    }

    for (let tried = 0; tried <= retries; tried++) {
      try {
        if (tried > 0) await pause(1000 * tried, signal)
        throwIfAborted(signal)
        return isCurrent() ? await attempt() : null
      } catch (failure) {
        const aborted = signal?.aborted || isAbortError(failure)
        if (!aborted) {
          if (!isCurrent()) return null
          logFailure(way.failed, failure)
          if (tried < retries && mayPass(failure)) continue
        }
        if (isCurrent()) {
          isLoading.value = false
          error.value = aborted ? null : userMessageOf(failure) || way.failed
        }
        throw failure
      }
    }
    isLoading.value = false
    throw new Error(way.neverTried)
  }

  function login(
    credentials: SignInCredentials,
    rememberMe = false,
    retries = 2,
    { signal }: Abortable = {},
  ) {
    const way: Way = {
      send: signal => apiService.login(credentials, { signal }),
      read: parseLoginSuccess,
      follow: followUp.afterLogin,
      failed: 'Ошибка входа',
      neverTried: 'Не удалось войти после всех попыток',
    }
    return signIn(way, rememberMe, retries, signal)
  }

  function register(data: RegistrationForm, rememberMe = false, retries = 0, { signal }: Abortable = {}) {
    const attribution = buildRegistrationAttribution()
    const way: Way = {
      send: signal => apiService.register({ ...data, ...attribution }, { signal }),
      read(reply) {
        const unverified = { email_verified: false, phone_verified: false, telegram_verified: false }
        const accepted = parseRegistrationSuccess(reply)
        return { ...accepted, user: { ...unverified, ...accepted.user } }
      },
      follow(user) {
        clearUtmParams()
        followUp.afterRegistration(user, attribution)
      },
      failed: 'Ошибка регистрации',
      neverTried: 'Не удалось зарегистрироваться после всех попыток',
    }
    return signIn(way, rememberMe, retries, signal)
  }

  const forgotPassword = (email: string, options: Abortable = {}) =>
    answered(options, () => apiService.forgotPassword(email, options), parseForgotPasswordSuccess)

  const resetPassword = (code: string, newPassword: string, email: string, options: Abortable = {}) =>
    answered(
      options,
      () => apiService.resetPassword(code, newPassword, email, options),
      parseResetPasswordSuccess,
    )

  return { login, register, forgotPassword, resetPassword }
}

/** Whether another attempt can bring more than the same answer. */
function mayPass(failure: unknown): boolean {
  const { status } = safeAuthErrorMetadata(failure)
  return (status === null || status >= 500) && !NEVER_REPEATED.some(code => hasCode(failure, code))
}

const userMessageOf = (failure: unknown) => (failure as { userMessage?: string } | null)?.userMessage

function logFailure(what: string, failure: unknown) {
  const metadata = safeAuthErrorMetadata(failure)
  logger[isExpectedAuthStatus(metadata.status) ? 'warn' : 'error'](what, metadata)
}

async function answered<Accepted>(
  { signal }: Abortable,
  request: () => Promise<unknown>,
  parse: (reply: unknown) => Accepted,
): Promise<Accepted> {
  throwIfAborted(signal)
  try {
    const reply = await request()
    throwIfAborted(signal)
    return parse(reply)
  } catch (failure) {
    if (!isAbortError(failure)) logFailure('The password could not be renewed', failure)
    throw failure
  }
}
