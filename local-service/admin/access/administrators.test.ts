/*
 * Drives the administrator routes through sign-ins and requests of several administrators, and
 * checks who can still come in afterwards. openAccounts gives each test the owner's session
 * together with helpers that sign in, list and look up accounts. Refusals are read from status and
 * code; the name that must outlast a deletion is read from the state, because the list leaves
 * deleted accounts out.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../../testing'

/**
 * The capital letter lets the tests show that the address is stored in lower case and that a
 * sign-in ignores case.
 */
const ivan = { full_name: 'Иван Серов', email: 'Ivan@kivrel.example', role: 'admin' }
const password = 'двенадцать букв'
const [ADMIN, VERA, KIRILL] = ['1', '2', '3']

async function openAccounts() {
  const { call, administrate, state } = await serviceForTest()
  const owner = await administrate()
  const signIn = async (username: string, password: string) =>
    (await call('POST', '/admin/login', { body: { username, password } })).status
  const list = async (): Promise<{ id: string; email: string; role: string }[]> =>
    (await owner('GET', '/admin/admins')).body.admins
  const profileOf = async (id: string) => (await list()).find(admin => admin.id === id)!
  return { administrate, state, owner, signIn, list, profileOf }
}

it('lets a new administrator in with the password given, and tells it nobody', async () => {
  const { owner, signIn, state, list } = await openAccounts()
  const create = async (fields: object) => {
    const { status, body } = await owner('POST', '/admin/admins', { ...ivan, password, ...fields })
    // A refusal yields its code, a success the new username, which equals the stored e-mail.
    return [status, body.code ?? body.admin.username]
  }
  // 11 letters, one short of the minimum of 12.
  expect(await create({ password: 'одиннадцать' })).toEqual([400, 'VALIDATION_FAILED'])
  expect(await create({})).toEqual([200, 'ivan@kivrel.example'])
  expect(await create({ full_name: 'Другой' })).toEqual([409, 'EMAIL_TAKEN'])
  expect(await signIn('Ivan@kivrel.example', password)).toBe(200)
  expect(JSON.stringify([await list(), state.adminActivity, state.serverLog])).not.toContain(password)
  expect(state.adminActivity[0]).toMatchObject({ action: 'admin_create', admin_id: ADMIN })
})

it('signs out whoever is deleted or loses a right, and keeps their name', async () => {
  const { administrate, owner, signIn, list, profileOf, state } = await openAccounts()
  const [vera, kirill] = [await administrate('vera'), await administrate('kirill')]
  const profile = await profileOf(VERA)
  // The role stays as it was, so her session survives this update.
  await owner('PUT', `/admin/admins/${VERA}`, { ...profile, full_name: 'Вера Л.' })
  expect((await vera('GET', '/admin/admins')).status).toBe(200)
  // From super_admin to admin she loses rights, which ends her session.
  await owner('PUT', `/admin/admins/${VERA}`, { ...profile, role: 'admin' })
  expect((await vera('GET', '/admin/profile')).status).toBe(401)

  expect((await owner('DELETE', `/admin/admins/${KIRILL}`)).status).toBe(200)
  expect((await kirill('GET', '/admin/profile')).status).toBe(401)
  expect(await signIn('kirill', 'Kivrel-admin-2026')).toBe(401)
  expect((await list()).map(({ id }) => id)).not.toContain(KIRILL)
  expect(state.admins.get(KIRILL)!.full_name).toBe('Кирилл Белов')
})

it('lets nobody shut themselves out by a wrong e-mail', async () => {
  const { administrate, owner, signIn } = await openAccounts()
  const password = 'Kivrel-admin-2026'
  const { admin } = (await owner('POST', '/admin/admins', { ...ivan, role: 'super_admin', password })).body
  const self = await administrate(admin.email)
  const rename = (by: typeof owner, email: string) =>
    by('PUT', `/admin/admins/${admin.id}`, { ...admin, email })
  // Changed by one's own hand, the e-mail moves alone; the username keeps the old address, which
  // still signs in.
  await rename(self, 'ivna@kivrel.example')
  expect(await signIn(admin.email, password)).toBe(200)
  // E-mail and username are equal again; otherwise the owner's change below would leave the
  // username alone, and the old address would go on working.
  await rename(self, admin.email)
  await rename(owner, 'serov@kivrel.example')
  expect(await signIn('serov@kivrel.example', password)).toBe(200)
  expect(await signIn(admin.email, password)).toBe(401)
})

it('always leaves somebody who can come in', async () => {
  const { administrate, owner, profileOf } = await openAccounts()
  const vera = await administrate('vera')
  const [first, second] = [await profileOf(ADMIN), await profileOf(VERA)]
  expect((await owner('PUT', `/admin/admins/${ADMIN}`, { ...first, role: 'admin' })).status).toBe(409)
  expect((await owner('DELETE', `/admin/admins/${ADMIN}`)).status).toBe(409)
  // Vera is a super-administrator as well, and has to lose that role before she can be deleted.
  expect((await owner('DELETE', `/admin/admins/${VERA}`)).status).toBe(409)

  const both = await Promise.all([
    owner('PUT', `/admin/admins/${VERA}`, { ...second, role: 'moderator' }),
    vera('PUT', `/admin/admins/${ADMIN}`, { ...first, role: 'moderator' }),
  ])
  // Whichever change is made first ends the other's session, so the loser gets 401 rather than
  // 409. The statuses are sorted because either may win.
  expect(both.map(({ status }) => status).toSorted()).toEqual([200, 401])
  const winner = both[0].status === 200 ? owner : vera
  const { admins } = (await winner('GET', '/admin/admins')).body
  expect(admins.filter(({ role }: { role: string }) => role === 'super_admin')).toHaveLength(1)
})
