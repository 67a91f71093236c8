/*
 * Follows an administrator's token from sign-in to sign-out, then the order in which a sign-in is
 * refused. The second test changes the account in the state directly between calls.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../../testing'

const credentials = { username: 'admin', password: 'Kivrel-admin-2026' }

it('lasts from the sign-in to the sign-out', async () => {
  const { call, signIn } = await serviceForTest()
  const login = await call('POST', '/admin/login', { body: credentials })
  const { token, admin } = login.body
  const profile = () => call('GET', '/admin/profile', { token })

  expect((await profile()).body).toEqual({ success: true, admin })
  // The middle part of the token is readable JSON that names the account.
  expect(JSON.parse(atob(token.split('.')[1])).adminId).toBe(admin.id)
  expect((await call('GET', '/admin/profile', { token: await signIn('anna') })).status).toBe(401)

  await call('POST', '/admin/logout', { token })
  expect((await profile()).status).toBe(401)
})

it('asks for the second factor, and lets no locked administrator in', async () => {
  const { call, state } = await serviceForTest()
  // The first account stored is the one the credentials belong to.
  const [account] = state.admins.values()
  const login = async (more?: object) => {
    const { status, body } = await call('POST', '/admin/login', { body: { ...credentials, ...more } })
    return [status, body.code, body.requiresTwoFactor]
  }
  // Taken before the lock, to show at the end that a lock also stops a session already open.
  const { token } = (await call('POST', '/admin/login', { body: credentials })).body

  account!.two_factor_code = '123456'
  expect(await login()).toEqual([428, 'TWO_FACTOR_REQUIRED', true])
  expect(await login({ twoFactorCode: '000000' })).toEqual([401, 'TWO_FACTOR_INVALID', true])
  expect(await login({ twoFactorCode: '123456' })).toEqual([200, undefined, undefined])

  account!.locked = true
  // A wrong password gets the usual answer even now, so this reply doesn't reveal the lock; with
  // the right one, the lock comes before the question for a code.
  expect(await login({ password: 'wrong' })).toEqual([401, 'INVALID_CREDENTIALS', undefined])
  expect(await login()).toEqual([423, 'ADMIN_LOCKED', undefined])
  expect((await call('GET', '/admin/profile', { token })).status).toBe(423)
})
