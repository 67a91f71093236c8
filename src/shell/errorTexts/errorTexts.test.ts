import { afterEach, expect, it } from 'vitest'
import { interfaceLocale, translate } from '@/lib/texts'
import * as account from './accountErrors'
import { apiErrorMessage, createHttpError } from './apiErrorMessage'
import { userFacingError } from './userFacingError'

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
  ['the service’s own words', reply(409, { message: ' Уже принято ' }), 'Уже принято'],
  ['its reason, when the message is a page', reply(500, { message: '<html>', error: 'Сбой' }), 'Сбой'],
  [
    'the status, when all it says is a page',
    reply(500, { message: '<HTML>…</HTML>' }),
    'apiError.serverUnavailable',
  ],
  ['no more than 200 characters', reply(400, { message: 'я'.repeat(201) }), 'я'.repeat(200)],
  ['the status before the fallback', reply(404), 'apiError.notFound'],
  ['the fallback for a status without a text', reply(422), 'Запасной текст'],
  ['the fallback for a refusal in a good reply', createHttpError(200, { success: false }), 'Запасной текст'],
  ['the status of a refusal', createHttpError(403), 'apiError.forbidden'],
  ['the fallback for a refusal without a status', createHttpError('x', '<html>'), 'Запасной текст'],
  ['the status of a direct call', { status: 429, payload: null }, 'apiError.rateLimited'],
  ['the missing connection', { code: 'ERR_NETWORK', request: {} }, 'apiError.network'],
  ['the missing connection for nothing at all', undefined, 'apiError.network'],
])('tells %s', (_, failure, textOrKey) =>
  expect(apiErrorMessage(failure, 'Запасной текст')).toBe(translate(textOrKey)),
)

it.each([
  [{ ...reply(400, { error: 'Нельзя' }), userMessage: 'Ошибка 400' }, 'Нельзя'],
  [{ ...reply(500, '<html>'), userMessage: 'Ошибка 500' }, 'Ошибка 500'],
  [new Error('Файл слишком большой'), 'Файл слишком большой'],
  [new Error('Network Error'), 'Запасной текст'],
  [null, 'Запасной текст'],
])('finds the words that are meant for people in %j', (failure, text) =>
  expect(userFacingError(failure, 'Запасной текст')).toBe(text),
)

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
