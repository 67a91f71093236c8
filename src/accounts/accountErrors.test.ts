import { afterEach, expect, it } from 'vitest'
import { interfaceLocale, translate } from '@/lib/texts'
import * as account from './accountErrors'

const {
  loginErrorMessage: login,
  registerErrorMessage: register,
  forgotPasswordErrorMessage: forgot,
} = account
const { resetPasswordErrorMessage: reset, deleteAccountErrorMessage: deletion } = account

const reply = (status: number, data: unknown = {}) => ({ response: { status, data }, request: {} })

afterEach(() => {
  interfaceLocale.value = 'ru'
})

it.each([
  [login, { code: account.LOGIN_IDENTITY_INVALID }, 'login.error.invalidIdentity'],
  [login, reply(404), 'login.error.invalidCredentials'],
  [login, reply(429), 'login.error.tooManyAttempts'],
  [login, reply(503), 'login.error.serverUnavailable'],
  [login, reply(409), 'login.error.generic'],
  [login, { request: {} }, 'login.error.network'],
  [login, { code: 'err_network' }, 'login.error.network'],
  [login, undefined, 'login.error.generic'],

  [register, { localeKey: 'register.error.invalidPhone', ...reply(500) }, 'register.error.invalidPhone'],
  [register, { localeKey: 'login.error.generic', ...reply(500) }, 'register.error.serverUnavailable'],
  [register, { code: account.REGISTER_AUTH_STATE_MISSING }, 'register.error.authStateMissing'],
  [register, reply(400, { code: 'email_domain_undeliverable' }), 'register.error.emailDomainUnavailable'],
  [
    register,
    reply(400, { error: 'Домен email не настроил приём почты' }),
    'register.error.emailDomainUnavailable',
  ],
  [register, reply(409, { error: 'User with this email already exists' }), 'register.error.emailExists'],
  [register, 'Телефон уже существует', 'register.error.phoneExists'],
  [register, reply(400, { message: '"full_name" length must be at least 2' }), 'register.error.nameLength'],
  [register, reply(400, { message: 'Пароль короче 8 символов' }), 'register.error.passwordLength'],
  [register, reply(403, { code: 'REGISTRATION_CLOSED' }), 'register.error.closed'],
  [register, reply(409), 'register.error.badRequest'],

  [forgot, reply(403), 'forgot.error.accessDenied'],

  [reset, reply(400, { error: 'Код недействителен' }), 'reset.error.invalidOrExpired'],
  [reset, reply(400, { error: 'Password must have a digit' }), 'reset.error.passwordComposition'],
  [reset, reply(404), 'reset.error.invalidOrExpired'],

  [deletion, reply(403, { code: 'ACCOUNT_NOT_FOUND' }), 'deleteAccount.error.notFound'],
  [deletion, reply(403), 'deleteAccount.error.password'],
])('%o explains %j', (explain, failure, key) => {
  const russian = explain(failure)
  expect(russian).toBe(translate(key))
  interfaceLocale.value = 'en'
  expect(explain(failure)).toBe(translate(key))
  expect(explain(failure)).not.toBe(russian)
})
