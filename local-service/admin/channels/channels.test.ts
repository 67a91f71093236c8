/*
 * Walks through the whole sign-in for both accounts: authorize, read the code from the asking
 * page, exchange it, disconnect.
 */
import { expect, it } from 'vitest'
import { serviceForTest } from '../../testing'

it.each([
  ['instagram', '/oauth/authorize'],
  ['vk', '/authorize'],
])('an account at %s is connected by an answer that counts once', async (name, page) => {
  const service = await serviceForTest()
  const ask = await service.administrate()
  const path = `/admin/integrations/${name}`
  expect((await ask('GET', path)).body).toMatchObject({ connected: false, expiresAt: null, scopes: [] })

  const { auth_url, state } = (await ask('POST', `${path}/authorize`, {})).body
  const address = new URL(auth_url)
  expect(address.pathname).toBe(page)
  // Only the path and query of the returned address are used, and the page is fetched from the
  // service under test. The authorize reply does not contain the code, so it has to be read from
  // the form.
  const asked = await (await fetch(service.origin + page + address.search)).text()
  const code = /name="code" value="([\w-]+)"/.exec(asked)![1]

  const exchange = (answer: object) => ask('POST', `${path}/exchange-code`, { state, ...answer })
  expect((await exchange({ code })).body).toMatchObject({ success: true, connected: true })
  const again = await exchange({ code })
  // The code is still the right one; it is refused because the first exchange has used up the
  // state.
  expect(again).toMatchObject({ status: 409, body: { error: `${name.toUpperCase()}_OAUTH_FLOW_EXPIRED` } })

  expect((await ask('DELETE', path)).body).toMatchObject({ connected: false })
  // This administrator lacks the super_admin right that the routes demand.
  const moderator = await service.administrate('kirill')
  expect((await moderator('GET', path)).status).toBe(403)
})
