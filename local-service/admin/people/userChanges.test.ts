import { expect, it } from 'vitest'
import { idOf } from '../../demo'
import { serviceForTest } from '../../testing'
import { rollBack, type WifiAnchor } from '../system/anchors'

const anna = `/admin/users/${idOf('anna')}`

it('blocks somebody at once, and lets them in again', async () => {
  const { administrate, join, call } = await serviceForTest()
  const [ask, driver] = [await administrate('nina'), await join('anna')]
  const signIn = () =>
    call('POST', '/auth/login', { body: { email: 'anna@kivrel.example', password: 'Kivrel2026' } })

  const blocked = await ask('PUT', `${anna}/status`, { is_active: false })
  expect(blocked.body.user).toMatchObject({ id: idOf('anna'), is_active: false })
  expect([(await driver.call('GET', '/auth/me')).status, (await signIn()).status]).toEqual([401, 403])
  await ask('PUT', `${anna}/status`, { is_active: true })
  expect((await signIn()).status).toBe(200)
})

it('gives Premium until the end of a day, or for good', async () => {
  const { administrate } = await serviceForTest()
  const ask = await administrate('nina')
  const give = async (premium_status: string | null, premium_status_expires: string | null) =>
    (await ask('PUT', `${anna}/premium`, { premium_status, premium_status_expires })).body.user
  expect(await give('gold', '2100-02-28')).toMatchObject({
    premium_status: 'gold',
    premium_status_expires: '2100-02-28T23:59:59.999Z',
    premium_status_granted_by: 'nina',
  })
  expect(await give('silver', null)).toMatchObject({ premium_status: 'silver', premium_status_expires: null })
  expect(await give(null, null)).toMatchObject({ premium_status: null, premium_status_granted_by: null })
})

it('deletes somebody once', async () => {
  const { administrate } = await serviceForTest()
  const ask = await administrate('nina')
  expect((await ask('DELETE', anna)).body.success).toBe(true)
  expect((await ask('DELETE', anna)).status).toBe(404)
  expect((await ask('GET', '/admin/users?search=anna')).body.users).toEqual([])
})

it('takes back what somebody has brought into the map', async () => {
  const { administrate, state } = await serviceForTest()
  const ask = await administrate('nina')
  const igor = `/admin/users/${idOf('igor')}/fingerprint`
  const status = async () => (await ask('GET', `${igor}-status`)).body
  const { promotedItems: told, ...before } = await status()
  expect(told).toBeGreaterThan(0)
  expect(before).toMatchObject({ blocked: false, rolledBackItems: 0 })

  // One anchor goes for everybody.
  const shared = [...state.anchors.values()].find(
    ({ type, voters }) => type === 'wifi' && voters.length > 1 && voters.includes(idOf('igor')),
  )
  rollBack(state, 'wifi', (shared as WifiAnchor).bssid)
  expect(await status()).toMatchObject({ promotedItems: told - 1, rolledBackItems: 1 })

  expect((await ask('POST', `${igor}-rollback`)).body).toMatchObject({
    blocked: true,
    deletedContributorRows: told - 1,
  })
  expect(await status()).toMatchObject({ blocked: true, promotedItems: 0, rolledBackItems: told })
  await ask('DELETE', `${igor}-block`)
  expect(await status()).toMatchObject({ blocked: false, rolledBackItems: told })
})
