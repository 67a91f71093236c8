import { expect, it } from 'vitest'
import { idOf } from '../../demo'
import { serviceForTest } from '../../testing'

const anna = `/admin/users/${idOf('anna')}`

it('changes of somebody only what is sent', async () => {
  const { administrate } = await serviceForTest()
  const ask = await administrate('nina')
  const before = (await ask('GET', `/admin/users?search=${idOf('anna')}`)).body.users[0]
  const changed = await ask('PUT', anna, { phone: '89110000099' })
  expect(changed.body.user).toEqual({ ...before, phone: '+79110000099' })

  const given = { is_active: false, premium_status: 'gold', premium_status_expires: '2100-02-28' }
  expect((await ask('PUT', anna, given)).body.user).toMatchObject({
    is_active: false,
    premium_status: 'gold',
    premium_status_expires: '2100-02-28T23:59:59.999Z',
  })
})

it.each([
  [{ email: 'IGOR@kivrel.example' }, 409, 'EMAIL_EXISTS'],
  [{ phone: '+79000000002' }, 409, 'PHONE_EXISTS'],
  [{ full_name: ' ' }, 400, expect.any(String)],
])('refuses %o', async (fields, status, code) => {
  const { administrate } = await serviceForTest()
  const ask = await administrate('nina')
  const refused = await ask('PUT', anna, fields)
  expect([refused.status, refused.body.code]).toEqual([status, code])
  expect((await ask('PUT', anna, { email: 'anna@kivrel.example', phone: '+79000000001' })).status).toBe(200)
})
