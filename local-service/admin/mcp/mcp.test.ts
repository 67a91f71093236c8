/*
 * Drives the routes under /admin/mcp as a signed-in administrator and checks both their answers
 * and the state behind them. Answers for the panel go through the panel's own parsers, so a change
 * of shape on either side fails here. The tests lean on the planted tokens, log rows and request,
 * and each opens a service of its own, so what one changes doesn't reach the next.
 */
import { expect, it } from 'vitest'
import {
  parseAdminAuditList,
  parseMcpApproval,
  parseMcpCatalog,
  parseMcpTokenList,
} from '../../../src/admin/mcp/contracts/mcpContracts'
import { serviceForTest } from '../../testing'

/**
 * Returns the service along with ask, which puts the common path in front, so tests can compare an
 * answer with state directly.
 */
async function open(username = 'vera') {
  const service = await serviceForTest()
  const operate = await service.administrate(username)
  const ask = (method: string, path: string, body?: object) => operate(method, `/admin/mcp${path}`, body)
  return { ...service, ask }
}

it('the panel can read what is planted', async () => {
  const { ask, state } = await open()
  const catalog = parseMcpCatalog((await ask('GET', '/capabilities')).body)
  // The token parser is given the scopes that the catalog has just listed.
  const known = new Set(catalog.capabilities.map(({ value }) => value))
  const tokens = parseMcpTokenList((await ask('GET', '/tokens')).body, known)
  // The token planted last is listed first.
  expect(tokens.map(({ name }) => name)[0]).toBe('Уборка старых аккаунтов')

  const rows = async (query: string) => parseAdminAuditList((await ask('GET', `/activity?${query}`)).body)
  expect((await rows('limit=100')).map(({ result }) => result)).toEqual(
    expect.arrayContaining(['success', 'failure', 'rejected']),
  )
  // Both are system rows, one day and five days old: the filter has to come before the limit, or
  // two newer rows of other actors would use it up.
  expect((await rows('limit=2&actor_type=system')).map(({ action }) => action)).toEqual([
    'backup_created',
    'mcp_token_expired',
  ])

  // The catalog is built anew from state for each request, so the switch shows at once.
  state.config.mcpOauth = false
  expect(parseMcpCatalog((await ask('GET', '/capabilities')).body).oauth.mode).toBe('pat')
})

const safe = { name: 'Дежурный', scopes: ['errors:read', 'diagnostics:read'], allowed_ips: ['203.0.113.7'] }
const privileged = { ...safe, scopes: ['critical:execute'] }
/**
 * The marker has to match the kind of action: one for privileged tokens, another for approving
 * operations.
 */
const confirmed = (marker: string) => ({
  confirmation: `CONFIRM:${marker}`,
  reauth_password: 'Kivrel-admin-2026',
  reauth_two_factor_code: '123456',
})
const access = confirmed('privileged-mcp-access')
const operation = confirmed('approve-mcp-operation')

it('a token lives from its creation to its revocation, and only it tells its secret', async () => {
  const { ask, state } = await open()
  const { token } = (await ask('POST', '/tokens', { ...safe, expires_in_days: 30 })).body
  expect(token).toMatchObject({ ...safe, client_id: token.id, revoked_at: null })
  // 5 random bytes make 10 hex digits, and 32 make 43 base64url characters.
  expect(token.token).toMatch(/^kvmcp_[\da-f]{10}_[\w-]{43}$/)
  expect(token.token.startsWith(`${token.token_prefix}_`)).toBe(true)
  expect((await ask('GET', '/tokens')).body.tokens[0]).not.toHaveProperty('token')

  const path = `/tokens/${token.id}`
  // No new lifetime is sent, so the 30 days from creation would stay; the privileged scope cuts
  // them to seven. The extra 0.1 day leaves room for the time the test takes.
  const changed = (await ask('PATCH', path, { ...privileged, ...access })).body.token
  expect(Date.parse(changed.expires_at), 'in seven days at the latest').toBeLessThan(
    Date.now() + 7.1 * 86_400_000,
  )
  expect((await ask('DELETE', path)).body.token.revoked_at).toEqual(expect.any(String))
  expect((await ask('DELETE', path)).body.code).toBe('ALREADY_DONE')
  // A revoked token can't be changed, even by a body that is valid in itself.
  expect((await ask('PATCH', path, safe)).status).toBe(409)
  // Three rows for five calls: the repeated DELETE and the late PATCH are refused before anything
  // is noted.
  expect(state.adminActivity.slice(0, 3).map(({ action }) => action)).toEqual([
    'mcp_token_revoke',
    'mcp_token_update',
    'mcp_token_create',
  ])
})

it.each([
  ['too long a life', { ...safe, expires_in_days: 91 }, 'VALIDATION_FAILED'],
  [
    'too long a life with rights that change things',
    { ...privileged, ...access, expires_in_days: 8 },
    'VALIDATION_FAILED',
  ],
  [
    'such rights without the marker',
    { ...privileged, ...access, confirmation: undefined, expires_in_days: 7 },
    'VALIDATION_FAILED',
  ],
  [
    'such rights with a wrong code',
    { ...privileged, ...access, reauth_two_factor_code: '000000', expires_in_days: 7 },
    'REAUTH_FAILED',
  ],
])('gives no token for %s', async (_, body, code) => {
  const { ask, state } = await open()
  // The size is compared as well as the code, since a refusal must come before the token is
  // stored.
  const before = state.mcpTokens.size
  expect((await ask('POST', '/tokens', body)).body.code).toBe(code)
  expect(state.mcpTokens.size).toBe(before)
})

it('an approval fits one token and one operation', async () => {
  const { ask } = await open()
  // Newest first, so these are the two planted last: one may execute critical operations, the
  // other only has the scopes of the first profile.
  const [janitor, watcher] = (await ask('GET', '/tokens')).body.tokens
  const approve = (token_id: string, operation_id: string) =>
    ask('POST', '/approvals', { token_id, operation_id, operation_input: { query: {} }, ...operation })
  expect(
    parseMcpApproval((await approve(janitor.id, 'users.delete')).body, 'users.delete').token,
  ).toHaveLength(43)
  expect((await approve(watcher.id, 'users.delete')).status, 'without the right').toBe(409)
  // The route looks only among operations that need confirmation, so this one counts as not found.
  expect((await approve(janitor.id, 'system.health.get')).status, 'needs none').toBe(409)
})

it('an approved request runs once, a rejected one never', async () => {
  const { ask, state } = await open()
  const path = '/requests/00000000-0000-4000-8000-000000000301'
  const decide = async (body: object) => (await ask('POST', `${path}/decision`, body)).body
  expect((await ask('GET', path)).body.request).toMatchObject({ status: 'pending' })
  // The wrong password stands after the spread, so it replaces the right one. The request stays
  // pending, which lets the next approval succeed.
  expect((await decide({ decision: 'approve', ...operation, reauth_password: 'wrong' })).code).toBe(
    'REAUTH_FAILED',
  )
  expect(state.adminActivity[0]!.action).toBe('mcp_request_approve_rejected')

  expect((await decide({ decision: 'approve', ...operation })).request.status).toBe('approved')
  // Reading is what runs an approved request: the decision answered "approved", and this GET finds
  // it completed.
  expect((await ask('GET', path)).body.request).toMatchObject({
    status: 'completed',
    result: { operation_id: 'users.delete', status: 200 },
  })
  expect((await decide({ decision: 'reject' })).code).toBe('WRONG_STATE')

  // No route leads back to pending, so the test sets it by hand; slice(10) cuts "/requests/" off
  // and leaves the id. Rejecting then works without password or code.
  state.mcpRequests.get(path.slice(10))!.status = 'pending'
  expect((await decide({ decision: 'reject' })).request.status).toBe('rejected')
})

it('is for owners alone, who need a second factor for what could do harm', async () => {
  // This owner sends the same password and code as the others and is still refused, for want of a
  // second factor.
  const admin = await open('admin')
  expect(
    (await admin.ask('POST', '/tokens', { ...privileged, ...access, expires_in_days: 7 })).body.code,
  ).toBe('TWO_FACTOR_REQUIRED')
  expect((await (await open('kirill')).ask('GET', '/tokens')).body.code).toBe('FORBIDDEN')
})
