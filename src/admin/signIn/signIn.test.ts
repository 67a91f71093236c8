import { expect, it } from 'vitest'
import { createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { testSignInReply } from '../access/testAdmin'
import { signInBody } from './signInBody'
import { AdminSignInContract } from './signInContract'
import { adminLoginErrorMessage, readSecondFactorRefusal } from './signInErrors'

const given = { username: ' vera ', password: ' secret ', code: '' }
const body = { username: 'vera', password: ' secret ' }
const groups = ['0a1b2c3d', '4e5f6a7b', '8c9d0e1f', '2a3b4c5d']

it.each([
  [null, '', body],
  ['twoFactorCode', '012345', { ...body, twoFactorCode: '012345' }],
  ['recoveryCode', ` ${groups.join('-')} `, { ...body, recoveryCode: groups.join('-').toUpperCase() }],
  ['recoveryCode', groups.join(''), { ...body, recoveryCode: groups.join('').toUpperCase() }],
] as const)('sends with %s %j: %j', (factor, code, sent) =>
  expect(signInBody({ ...given, code }, factor)).toEqual(sent),
)

it.each([
  [null, { username: ' ' }, 'invalidInput'],
  [null, { username: 'v'.repeat(101) }, 'invalidInput'],
  [null, { password: '' }, 'invalidInput'],
  ['twoFactorCode', { code: '12345 ' }, 'invalidTwoFactor'],
  ['recoveryCode', { code: groups.join('-').slice(1) }, 'invalidTwoFactor'],
  ['recoveryCode', { code: `${groups.join('')}0` }, 'invalidTwoFactor'],
] as const)('sends nothing with %s when it is %j', (factor, change, reason) =>
  expect(() => signInBody({ ...given, ...change }, factor)).toThrow(reason),
)

const reply = (changes: object = {}, more: object = {}) => ({
  success: true,
  ...testSignInReply(changes),
  ...more,
})

it('takes over who it is, and nothing that nobody has asked for', () => {
  const last_login = '2026-12-24T18:00:00+03:00'
  const { admin } = AdminSignInContract.read(
    reply({ full_name: 'Вера Лаптева', last_login, password_hash: 'x' }),
  )
  expect(admin).toEqual({
    id: '42',
    username: 'olga',
    full_name: 'Вера Лаптева',
    email: null,
    role: 'super_admin',
    permissions: {},
    last_login: '2026-12-24T15:00:00.000Z',
  })
})

it.each([
  ['no token', reply({}, { token: undefined })],
  ['a token of two parts', reply({}, { token: 'a'.repeat(20) + '.b' })],
  ['an unknown role', reply({ role: 'owner' })],
  ['a right that is neither given nor refused', reply({ permissions: { logs_access: 1 } })],
  ['rights as a list', reply({ permissions: [] })],
  ['a date that is none', reply({ last_login: 'yesterday' })],
  [
    'a way to a new authenticator that stays open too long',
    reply({}, { recoverySetupExpiresInSeconds: 301 }),
  ],
  [
    'one for somebody who has no authenticator',
    reply({ role: 'admin' }, { recoverySetupExpiresInSeconds: 9 }),
  ],
])('refuses a reply with %s', (_, reply) =>
  expect(() => AdminSignInContract.read(reply)).toThrow('ADMIN_LOGIN_CONTRACT_INVALID'),
)

const asksForCode = { requiresTwoFactor: true }
it.each([
  [428, asksForCode, 'Введите код двухфакторной аутентификации.'],
  [401, asksForCode, 'Код не подошёл.'],
  [401, {}, 'Неверное имя пользователя или пароль.'],
  [403, {}, 'из-за настройки защиты'],
  [422, {}, 'Проверьте имя пользователя и пароль.'],
  [423, {}, 'Учётная запись временно недоступна.'],
  [429, {}, 'Слишком много попыток.'],
  [428, {}, 'Не удалось войти в панель администратора.'],
  [503, asksForCode, 'Сервис административного входа временно недоступен.'],
])('explains status %s %j', (status, data, text) => {
  const failure = createHttpError(status, data)
  expect(adminLoginErrorMessage(readSecondFactorRefusal(failure) ?? failure)).toContain(text)
})
