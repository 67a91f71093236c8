/*
 * Drives the two-factor routes end to end through a test service, signing in over HTTP and reading
 * the answers. The administrator helper signs in once and shares that token among later calls.
 * setUp must run setup before enable, because the code it sends is computed from the secret that
 * setup returns.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../../testing'
import { codeOf } from './totp'

const password = 'Kivrel-admin-2026'

async function administrator(username = 'admin') {
  const { call } = await serviceForTest()
  const signIn = (more?: object) => call('POST', '/admin/login', { body: { username, password, ...more } })
  // The account 'vera' needs a second factor from the start and gets in with the fixed code
  // 123456, while the default account needs the password alone.
  const { token } = (await signIn(username === 'vera' ? { twoFactorCode: '123456' } : {})).body
  const twoFactor = async (method: string, path = '', body?: object) => {
    const reply = await call(method, `/admin/security/two-factor${path}`, { token, body })
    // A success gives the bare body and a refusal the pair of status and code, so one toEqual can
    // check either.
    return reply.status === 200 ? reply.body : [reply.status, reply.body.code]
  }
  /** Gives the key of the new authenticator and the recovery codes. */
  async function setUp() {
    const { secret } = await twoFactor('POST', '/setup', { password })
    const { recoveryCodes } = await twoFactor('POST', '/enable', { code: codeOf(secret) })
    return { secret: secret as string, recoveryCodes: recoveryCodes as string[] }
  }
  return { signIn, twoFactor, setUp }
}

it('goes from the first authenticator over a recovery code to the next one, and off again', async () => {
  const { signIn, twoFactor, setUp } = await administrator()
  const { secret, recoveryCodes } = await setUp()
  expect(await twoFactor('GET')).toEqual({ success: true, enabled: true, recoveryCodesRemaining: 10 })
  expect(await twoFactor('POST', '/setup', { password })).toEqual([409, 'WRONG_STATE'])

  expect((await signIn()).body.requiresTwoFactor).toBe(true)
  expect((await signIn({ twoFactorCode: codeOf(secret) })).body.recoverySetupExpiresInSeconds).toBeUndefined()
  const [first, second] = recoveryCodes
  expect((await signIn({ recoveryCode: first })).body.recoverySetupExpiresInSeconds).toBe(300)
  expect((await signIn({ recoveryCode: first })).status).toBe(401)
  // A recovery code also works without its dashes. With the first one spent above, this leaves 10
  // - 2 = 8.
  expect((await signIn({ recoveryCode: second!.replaceAll('-', '') })).status).toBe(200)
  expect(await twoFactor('GET')).toMatchObject({
    recoveryCodesRemaining: 8,
    recoverySetupExpiresInSeconds: 300,
  })

  // Setup is allowed here although a factor is active, since signing in by recovery code has
  // opened the 300 seconds for replacing it.
  const next = await setUp()
  expect((await signIn({ twoFactorCode: codeOf(secret) })).status).toBe(401)
  // The third old code was never used, yet it fails because enabling the new authenticator
  // replaced the whole set.
  expect((await signIn({ recoveryCode: recoveryCodes[2] })).status).toBe(401)
  expect(await twoFactor('POST', '/disable', { password, code: codeOf(next.secret) })).toEqual({
    success: true,
  })
  expect((await signIn()).status).toBe(200)
})

it('refuses whoever is not certainly the administrator, and what has no authenticator to go with', async () => {
  const { twoFactor } = await administrator('vera')
  const wrong = { password, code: '000000' }
  expect(await twoFactor('POST', '/disable', wrong)).toEqual([403, 'REAUTH_FAILED'])
  expect(await twoFactor('POST', '/enable', { code: '123456' })).toEqual([409, 'WRONG_STATE'])
  const right = { password, code: '123456' }
  expect((await twoFactor('POST', '/recovery-codes', right)).recoveryCodes).toHaveLength(10)
  // The reply isn't checked here; the WRONG_STATE on the next line shows that the factor is gone.
  await twoFactor('POST', '/disable', right)
  expect(await twoFactor('POST', '/recovery-codes', right)).toEqual([409, 'WRONG_STATE'])
  expect(await twoFactor('POST', '/setup', { password: 'wrong' })).toEqual([403, 'REAUTH_FAILED'])
  await twoFactor('POST', '/setup', { password })
  expect(await twoFactor('POST', '/enable', { code: 'wrong' })).toEqual([403, 'TWO_FACTOR_INVALID'])
})
