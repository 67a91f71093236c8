import { expect, it } from 'vitest'
import {
  parseForgotPasswordSuccess,
  parseLoginSuccess,
  parseRegistrationSuccess,
  parseResetPasswordSuccess,
  readTokenClaims,
} from './signInContracts'
import { SIGN_IN_ID, testToken } from './testToken'

const anna = { id: 'anna', is_active: true, email: 'anna@example.org', full_name: 'Анна' }
const accessToken = testToken()
const refreshToken = testToken({ type: 'refresh', sid: SIGN_IN_ID.toUpperCase() })
const reply = (data: object = {}) => ({
  success: true,
  data: { user: anna, accessToken, refreshToken, ...data },
})

it('accepts a sign-in and keeps all that the service tells of the person', () => {
  const accepted = parseLoginSuccess(reply({ token: accessToken }))
  expect(accepted).toEqual({ accessToken, refreshToken, user: anna })
  expect(parseLoginSuccess(reply({ user: { ...anna, email: null, phone: '+79000000000' } }))).toBeTruthy()
})

it.each([
  ['no reply', null, 'ENVELOPE'],
  ['a list', [], 'ENVELOPE'],
  ['a refusal', { ...reply(), success: false }, 'ENVELOPE'],
  ['a list of data', { success: true, data: [] }, 'ENVELOPE'],
  ['no person', reply({ user: undefined }), 'USER'],
  ['a number as id', reply({ user: { ...anna, id: 42 } }), 'USER'],
  ['a blocked person', reply({ user: { ...anna, is_active: false } }), 'USER'],
  ['a person without an address', reply({ user: { ...anna, email: '', phone: '  ' } }), 'USER'],
  ['no access token', reply({ accessToken: undefined }), 'ACCESS_TOKEN'],
  ['an unsigned token', reply({ accessToken: accessToken.replace(/[^.]+$/, '') }), 'ACCESS_TOKEN'],
  ['no refresh token', reply({ refreshToken: null }), 'REFRESH_TOKEN'],
  ["somebody else's access token", reply({ accessToken: testToken({ sub: 'boris' }) }), 'IDENTITY'],
  ["somebody else's refresh token", reply({ refreshToken: testToken({ sub: 'boris' }) }), 'IDENTITY'],
  ['tokens of two sign-ins', reply({ refreshToken: testToken({ sid: crypto.randomUUID() }) }), 'SESSION'],
  ['two access tokens', reply({ token: refreshToken }), 'TOKEN_ALIAS'],
])('refuses a sign-in with %s', (_, broken, reason) => {
  const code = 'LOGIN_SUCCESS_CONTRACT_INVALID'
  expect(() => parseLoginSuccess(broken)).toThrow(
    expect.objectContaining({ code, message: `${code}: ${reason}` }),
  )
})

it('accepts a registration only with word of the confirmation e-mail', () => {
  const registration = reply({ emailVerificationSent: false })
  expect(parseRegistrationSuccess(registration)).toMatchObject({ user: anna, emailVerificationSent: false })
  const code = 'REGISTRATION_SUCCESS_CONTRACT_INVALID'
  expect(() => parseRegistrationSuccess(reply())).toThrow(`${code}: EMAIL_VERIFICATION`)
  expect(() => parseRegistrationSuccess({ ...registration, success: 1 })).toThrow(
    expect.objectContaining({ code, message: `${code}: IDENTITY` }),
  )
})

it.each([
  [parseForgotPasswordSuccess, 'FORGOT_PASSWORD_SUCCESS_CONTRACT_INVALID', 'GENERIC_MESSAGE'],
  [parseResetPasswordSuccess, 'RESET_PASSWORD_SUCCESS_CONTRACT_INVALID', 'SUCCESS_MESSAGE'],
])('checks the answers about a forgotten password', (parse, code, reason) => {
  expect(parse({ success: true, message: ` ${'я'.repeat(1024)} ` })).toEqual({ accepted: true })
  expect(() => parse({ success: true, message: 'я'.repeat(1025) })).toThrow(`${code}: ${reason}`)
  expect(() => parse({ success: true, message: ' ' })).toThrow(`${code}: ${reason}`)
  expect(() => parse({ success: 'true', message: 'Готово' })).toThrow(`${code}: ENVELOPE`)
})

it.each([
  ['no user id', { id: undefined, sub: undefined }],
  ['an impossible user id', { sub: 'anna/../boris' }],
  ['no sign-in id', { sid: undefined }],
  ['a sign-in id of another kind', { sid: SIGN_IN_ID.replace('-4', '-1') }],
  ['no expiry', { exp: undefined }],
  ['an expiry of 0', { exp: 0 }],
  ['a broken expiry', { exp: 1.5 }],
  ['an endless text', { more: 'x'.repeat(8192) }],
])('reads nothing from a token with %s', (_, claims) => expect(readTokenClaims(testToken(claims))).toBeNull())

it('takes the user id from the subject first, then from the older claims', () => {
  expect(readTokenClaims(testToken({ id: 7 }))?.userId).toBe('anna')
  expect(readTokenClaims(testToken({ id: undefined, sub: undefined, user_id: 7 }))?.userId).toBe('7')
})
