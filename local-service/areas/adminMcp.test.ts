import { expect, it } from 'vitest'
import {
  parseAdminAuditList,
  parseMcpCatalog,
  parseMcpTokenList,
} from '../../src/admin/mcp/contracts/mcpContracts'
import { serviceForTest } from '../testing'

async function open(username = 'vera') {
  const service = await serviceForTest()
  const login = { username, password: 'Kivrel-admin-2026', twoFactorCode: '123456' }
  const { token } = (await service.call('POST', '/admin/login', { body: login })).body
  const ask = (method: string, path: string, body?: object) =>
    service.call(method, `/admin/mcp${path}`, { token, body })
  return { ...service, ask }
}

it('the panel can read what is planted', async () => {
  const { ask, state } = await open()
  const catalog = parseMcpCatalog((await ask('GET', '/capabilities')).body)
  const known = new Set(catalog.capabilities.map(({ value }) => value))
  const tokens = parseMcpTokenList((await ask('GET', '/tokens')).body, known)
  expect(tokens.map(({ name }) => name)[0]).toBe('Уборка старых аккаунтов')

  const rows = async (query: string) => parseAdminAuditList((await ask('GET', `/activity?${query}`)).body)
  expect((await rows('limit=100')).map(({ result }) => result)).toEqual(
    expect.arrayContaining(['success', 'failure', 'rejected']),
  )
  expect((await rows('limit=2&actor_type=system')).map(({ action }) => action)).toEqual([
    'backup_created',
    'mcp_token_expired',
  ])

  state.config.mcpOauth = false
  expect(parseMcpCatalog((await ask('GET', '/capabilities')).body).oauth.mode).toBe('pat')
})
