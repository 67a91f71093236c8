import { describe, expect, it, onTestFinished, vi } from 'vitest'
import { settings } from '../../src/settings'
import { idOf } from '../demo'
import { serviceForTest } from '../testing'

const account = {
  full_name: 'Вера Ким',
  phone: '8 (911) 222-33-44',
  email: 'Vera@Kivrel.example ',
  password: 'Dorogi39',
}
const anna = { email: 'anna@kivrel.example', password: 'Kivrel2026' }

describe('sign-in', () => {
  it('lasts from the registration through refreshes until the sign-out', async () => {
    const { call } = await serviceForTest()

    const registered = await call('POST', '/auth/register', { body: account })
    const { user, accessToken, refreshToken, emailVerificationSent } = registered.body.data
    expect(emailVerificationSent).toBe(true)
    expect(user).toMatchObject({
      email: 'vera@kivrel.example',
      phone: '+79112223344',
      is_active: true,
      phone_verified: false,
    })
    expect(user).not.toHaveProperty('hidden')
    expect((await call('GET', '/auth/me', { token: accessToken })).body.data).toEqual({ user })

    const refresh = (token: string) => call('POST', '/auth/refresh', { body: { refreshToken: token } })
    const next = (await refresh(refreshToken)).body.data
    // Whoever lost the reply gets it again, for a minute.
    vi.useFakeTimers({ toFake: ['Date'] })
    onTestFinished(() => void vi.useRealTimers())
    vi.advanceTimersByTime(59_000)
    expect((await refresh(refreshToken)).body.data).toEqual(next)
    vi.advanceTimersByTime(1000)
    expect(await refresh(refreshToken)).toMatchObject({
      status: 401,
      body: { code: 'REFRESH_TOKEN_INVALID' },
    })
    // The spent one takes nobody's sign-in away.
    expect((await call('GET', '/auth/me', { token: accessToken })).status).toBe(200)

    await call('POST', '/auth/logout', { body: { refreshToken: next.refreshToken } })
    const after = await call('GET', '/auth/me', { token: next.accessToken })
    expect(after).toMatchObject({ status: 401, body: { code: 'SESSION_REVOKED' } })
    expect((await refresh(next.refreshToken)).status).toBe(401)
    expect((await call('POST', '/auth/logout', { token: next.accessToken })).status).toBe(200)
  })

  it('takes a form with a phone number', async () => {
    const { call } = await serviceForTest()
    const form = new URLSearchParams({ phone: '8 900 000-00-01', password: anna.password })
    const { data } = (await call('POST', '/auth/login', { body: form })).body
    expect(data.user.full_name).toBe('Анна Соколова')
  })
})

describe('a new password', () => {
  it('ends the other sign-ins and keeps this one', async () => {
    const { call, signIn } = await serviceForTest()
    const [here, elsewhere] = [await signIn('anna'), await signIn('anna')]
    const change = (currentPassword: string) =>
      call('POST', '/auth/change-password', {
        token: here,
        body: { currentPassword, newPassword: account.password },
      })
    expect(await change('wrong')).toMatchObject({ status: 400, body: { code: 'CURRENT_PASSWORD_INVALID' } })

    expect((await change(anna.password)).body.message).toBeTruthy()

    expect((await call('GET', '/auth/me', { token: here })).status).toBe(200)
    expect((await call('GET', '/auth/me', { token: elsewhere })).body.code).toBe('SESSION_REVOKED')
    expect((await call('POST', '/auth/login', { body: anna })).body.code).toBe('INVALID_CREDENTIALS')
  })

  it('can be set once with the newest code from a letter', async () => {
    const { call, signIn, state } = await serviceForTest()
    const token = await signIn('anna')
    const ask = (email: string) => call('POST', '/auth/forgot-password', { body: { email } })
    expect((await ask('nobody@kivrel.example')).body).toEqual((await ask(anna.email)).body)
    await ask(anna.email)
    const [older, newest] = state.mails.map(letter => letter.token)
    const reset = (code?: string) =>
      call('POST', '/auth/reset-password', {
        body: { code, newPassword: account.password, email: anna.email },
      })

    expect((await reset(older)).body.code).toBe('RESET_CODE_INVALID')
    expect((await reset(newest)).status).toBe(200)
    expect((await reset(newest)).body.code).toBe('RESET_CODE_INVALID')

    expect((await call('GET', '/auth/me', { token })).status).toBe(401)
    const login = await call('POST', '/auth/login', { body: { ...anna, password: account.password } })
    expect(login.status).toBe(200)
  })
})

describe('verification', () => {
  it('moves an account to the new address only when its letter comes back', async () => {
    const { call, signIn, state } = await serviceForTest()
    const token = await signIn('anna')
    const body = { newEmail: 'sokolova@kivrel.example', currentPassword: anna.password }
    const { data } = (await call('POST', '/auth/email-change/request', { token, body })).body
    expect(data).toEqual({
      pending_email: body.newEmail,
      pending_email_verification_expires: expect.stringMatching(/Z$/),
    })
    const verify = (path: string) => call('POST', path, { body: { token: state.mails[0]!.token } })

    expect((await verify('/auth/verify-email')).body.code).toBe('TOKEN_INVALID')
    expect((await verify('/auth/verify-email-change')).body.status).toBe('verified')
    expect((await verify('/auth/verify-email-change')).body.status).toBe('already_verified')

    expect((await call('GET', '/auth/me', { token })).status).toBe(401)
    const login = await call('POST', '/auth/login', { body: { ...anna, email: body.newEmail } })
    expect(login.body.data.user).toMatchObject({ email: body.newEmail, pending_email: null })
  })

  it('confirms the phone by itself six seconds after the start', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout'] })
    onTestFinished(() => void vi.useRealTimers())
    const { call, signIn } = await serviceForTest()
    const token = await signIn('pavel')
    const { data } = (await call('POST', '/telegram/verify/start', { token })).body
    const link = new URL(data.botLink)
    expect(link.origin + link.pathname).toBe(`https://${settings.telegramHost}/${data.botUsername}`)
    expect(link.search).toMatch(/^\?start=[\w-]{43}$/)
    const status = async () => (await call('GET', '/telegram/verify/status', { token })).body.data

    vi.advanceTimersByTime(5999)
    expect(await status()).toEqual({ verified: false, phoneVerified: false })
    vi.advanceTimersByTime(1)
    expect(await status()).toEqual({ verified: true, phoneVerified: true })
  })
})

it('leaves nothing personal of a deleted account', async () => {
  const { call, signIn, state } = await serviceForTest()
  const token = await signIn('olga')
  const body = { password: anna.password, confirmation: 'УДАЛИТЬ' }
  const friend = await signIn('anna')
  await call('POST', `/users/${idOf('olga')}/favorite`, { token: friend })
  const awaited = [...state.requests.values()].find(request => request.user_id === idOf('anna'))!
  Object.assign(awaited, { status: 'accepted', helper_id: idOf('olga'), helper_marked_done: false })

  expect((await call('DELETE', '/auth/account', { token, body })).body).toEqual({ success: true })

  expect(state.users.get(idOf('olga'))).toMatchObject({
    full_name: 'Удалённый пользователь',
    is_active: false,
    email: '',
    phone: '',
    car_brand: null,
  })
  const requests = [...state.requests.values()].filter(request => request.user_id === idOf('olga'))
  expect(requests.map(request => request.status)).toEqual(['cancelled'])
  expect(awaited.status, 'nobody waits for them').toBe('cancelled')
  const seen = async (path: string) => (await call('GET', path, { token: friend })).body
  expect(await seen('/friends')).toMatchObject({ data: [{ friend: { id: idOf('igor') } }] })
  expect(await seen('/users/favorites')).toMatchObject({ favorites: [{ helper: { id: idOf('igor') } }] })
  expect(await seen('/global-chats/my-chats')).toMatchObject({ data: [{ participants_count: 5 }] })
  expect(await seen(`/users/${idOf('olga')}/public`)).toMatchObject({ code: 'NOT_FOUND' })
  const request = { token: friend, body: { friend_id: idOf('olga') } }
  expect((await call('POST', '/friends/request', request)).body.code).toBe('NOT_FOUND')
  expect((await call('GET', '/auth/me', { token })).body.code).toBe('SESSION_REVOKED')
  const again = { ...account, email: 'olga@kivrel.example' }
  expect((await call('POST', '/auth/register', { body: again })).status).toBe(200)
})

it('refuses with the words and codes that the client knows', async () => {
  const { call, signIn } = await serviceForTest()
  const token = await signIn('anna')
  const register = 'POST /auth/register'
  const change = 'POST /auth/email-change/request'
  const changeTo = (newEmail: string) => ({ newEmail, currentPassword: anna.password })
  const remove = 'DELETE /auth/account'
  const invalid = 'VALIDATION_FAILED'

  for (const [request, body, status, code, message] of [
    [register, { ...account, full_name: ' В ' }, 400, invalid, 'Имя должно быть от 2 до 100 символов'],
    [register, { ...account, phone: '+380501234567' }, 400, invalid, 'Некорректный номер телефона'],
    [register, { ...account, email: 'vera@' }, 400, invalid, 'Некорректный email'],
    [register, { ...account, password: 'дорога1' }, 400, invalid, 'Пароль короче 8 символов'],
    [register, { ...account, password: 'дорогами' }, 400, invalid, 'Пароль должен содержать буквы и цифры'],
    [register, { ...account, email: 'ANNA@kivrel.example' }, 409, 'EMAIL_EXISTS', /email уже существует/],
    [register, { ...account, phone: '79000000001' }, 409, 'PHONE_EXISTS', /телефона уже существует/],
    ['POST /auth/login', { ...anna, password: 'Kivrel2027' }, 401, 'INVALID_CREDENTIALS', /./],
    ['POST /auth/login', { password: anna.password }, 400, invalid, /./],
    [change, { ...changeTo('a@b.example'), currentPassword: '' }, 403, 'EMAIL_CHANGE_PASSWORD_INVALID', /./],
    [change, changeTo('Anna@kivrel.example'), 400, 'EMAIL_CHANGE_SAME_ADDRESS', /./],
    [change, changeTo('igor@kivrel.example'), 409, 'EMAIL_CHANGE_ADDRESS_UNAVAILABLE', /./],
    [remove, { password: anna.password }, 400, 'ACCOUNT_DELETION_CONFIRMATION_REQUIRED', /./],
    [remove, { password: '', confirmation: 'УДАЛИТЬ' }, 403, 'ACCOUNT_DELETION_REAUTH_FAILED', /./],
  ] as const) {
    const [method, path] = request.split(' ') as [string, string]
    const reply = await call(method, path, { token, body })
    const text = typeof message === 'string' ? message : expect.stringMatching(message)
    expect(reply, `${request} ${JSON.stringify(body)}`).toEqual({
      status,
      body: { success: false, code, message: text, error: text },
    })
  }
})
