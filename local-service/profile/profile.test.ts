import { expect, it } from 'vitest'
import { idOf, type PersonKey } from '../demo'
import { serviceForTest } from '../testing'

it('saves what people may change of themselves and nothing else', async () => {
  const { call, signIn } = await serviceForTest()
  const token = await signIn('anna')
  const before = (await call('GET', '/auth/me', { token })).body.data.user
  const save = (body: object) => call('PATCH', '/auth/profile', { token, body })

  const allowed = {
    full_name: 'Анна',
    car_type: 'van',
    car_year: null,
    is_mechanic: true,
    notify_sound: false,
  }
  const forbidden = {
    id: 'x',
    role: 'admin',
    rating: 5,
    email: 'a@b.example',
    phone_verified: false,
    hidden: {},
  }
  expect((await save({ ...allowed, ...forbidden })).body.data).toEqual({ ...before, ...allowed })

  const moved = (await save({ phone: '89112223344' })).body.data
  expect(moved).toMatchObject({ phone: '+79112223344', phone_verified: false })

  expect((await save({ is_available_to_help: true })).body.helperActivationReceipt).toEqual(
    expect.any(String),
  )
  expect((await save({ is_available_to_help: false })).body).not.toHaveProperty('helperActivationReceipt')

  for (const refused of [
    { full_name: ' ' },
    { full_name: 'я'.repeat(101) },
    { help_radius_km: 0 },
    { help_radius_km: 1001 },
    { car_year: 1885 },
    { car_year: 2201 },
    { phone: '+7900' },
  ]) {
    expect((await save(refused)).status, JSON.stringify(refused)).toBe(400)
  }
  expect((await save({ phone: '+79000000002' })).body.code).toBe('PHONE_EXISTS')
})

it('shows friends how often they have helped each other, and strangers not', async () => {
  const { call, signIn } = await serviceForTest()
  const see = async (name: PersonKey) =>
    (await call('GET', `/users/${idOf('igor')}/public`, { token: await signIn(name) })).body

  const seen = await see('anna')
  expect(seen).toMatchObject({
    user: { id: idOf('igor'), car: { brand: 'Renault', type: 'suv', photo_url: null } },
    stats: { requests: 0, helps: 31, avgResponseTime: 4 },
    is_friend: true,
    friendship_stats: { mutual_helps: { i_helped_friend: 0, friend_helped_me: 1, total: 1 } },
  })
  expect(seen.user).not.toHaveProperty('phone')
  expect(Object.values(seen.user.skills)).toEqual([true, true, false, false, false, true, false])
  expect(await see('olga')).toMatchObject({ is_friend: false, friendship_stats: null })
})

it('serves uploaded pictures and refuses other files', async () => {
  const { call, signIn, origin } = await serviceForTest()
  const token = await signIn('anna')
  const upload = (type: string, bytes: Uint8Array<ArrayBuffer>) => {
    const body = new FormData()
    body.set('avatar', new Blob([bytes], { type }), 'photo')
    return call('POST', '/upload/avatar', { token, body })
  }
  const picture = crypto.getRandomValues(new Uint8Array(50_000))

  const { avatar_url } = (await upload('image/webp', picture)).body

  expect((await call('GET', '/auth/me', { token })).body.data.user.avatar_url).toBe(avatar_url)
  const served = await fetch(origin + avatar_url)
  expect(new Uint8Array(await served.arrayBuffer())).toEqual(picture)
  expect(served.headers.get('content-type')).toBe('image/webp')
  expect(served.headers.get('x-content-type-options')).toBe('nosniff')

  expect(await upload('image/svg+xml', picture)).toMatchObject({ status: 415 })
  const tooLarge = new Uint8Array(10 * 1024 * 1024 + 1)
  expect(await upload('image/png', tooLarge)).toMatchObject({ status: 413, body: { code: 'FILE_TOO_LARGE' } })
  expect(await call('POST', '/upload/avatar', { token, body: {} })).toMatchObject({ status: 400 })
})
