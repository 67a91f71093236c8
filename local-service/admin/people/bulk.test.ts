/*
 * Checks the bulk actions on people and requests through the admin routes, looking at the lists
 * before and after. What matters is who is left alone: others in the list, accounts already
 * deleted, and ids sent twice.
 */
import { expect, it } from 'vitest'
import { idOf } from '../../demo'
import { serviceForTest } from '../../testing'

it('acts on those who are chosen and still there, and on nobody else', async () => {
  const { administrate, call, signIn } = await serviceForTest()
  const ask = await administrate('nina')
  const people = async () =>
    (await ask('GET', '/admin/users?sort=full_name')).body.users.map(
      ({ full_name, is_active }: Record<string, unknown>) => `${full_name} ${is_active}`,
    )
  // Name and state of each person, sorted, so one comparison later shows that nobody else was
  // changed.
  const everybody = await people()
  const token = await signIn('pavel')
  const both = { ids: [idOf('pavel'), idOf('olga')] }

  expect((await ask('POST', '/admin/users/bulk/block', both)).body).toEqual({ success: true })
  // The token was valid until the block, which has to end running sessions too.
  expect((await call('GET', '/auth/me', { token })).status, 'signed out').toBe(401)
  expect((await people()).filter((person: string) => person.endsWith('false'))).toEqual([
    'Ольга Литвин false',
    'Павел Жуков false',
  ])
  await ask('POST', '/admin/users/bulk/activate', both)
  expect(await people()).toEqual(everybody)

  const gone = { ids: [idOf('pavel')] }
  expect((await ask('POST', '/admin/users/bulk/delete', gone)).body.deleted).toBe(1)
  // Both are sent again, but one is already deleted and drops out, so the count is 1 and not 2.
  expect((await ask('POST', '/admin/users/bulk/delete', both)).body.deleted).toBe(1)
  expect(await people()).toHaveLength(everybody.length - 2)
})

it('takes the chosen requests away', async () => {
  const { administrate } = await serviceForTest()
  const ask = await administrate('nina')
  const ids = async () =>
    (await ask('GET', '/admin/requests')).body.requests.map(({ id }: { id: string }) => id)
  const [first, second, ...others] = await ids()
  // The second id is sent twice and counted once: three ids, two deletions.
  const deletion = await ask('POST', '/admin/requests/bulk/delete', { ids: [first, second, second] })
  expect([deletion.body.deleted, await ids()]).toEqual([2, others])
})
