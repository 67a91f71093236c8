import { expect, it } from 'vitest'
import {
  mcpTokenStateOf,
  parseAdminAuditList,
  parseMcpApproval,
  parseMcpCatalog,
  parseMcpCreatedToken,
  parseMcpTokenChange,
  parseMcpTokenList,
  type McpToken,
} from './mcpContracts'

type Fields = Record<string, unknown>

const origin = 'https://kivrel.example'
const oauth = {
  mode: 'hybrid',
  oauth_enabled: true,
  pat_enabled: true,
  issuer: origin,
  resource: `${origin}/mcp`,
  resource_metadata_url: `${origin}/resource`,
  authorization_server_metadata_url: `${origin}/server`,
  token_endpoint: `${origin}/oauth/token`,
  grant_types_supported: ['client_credentials'],
  token_endpoint_auth_methods_supported: ['client_secret_basic'],
  access_token_ttl_seconds: 900,
}
const pat = { mode: 'pat', oauth_enabled: false, pat_enabled: true }
const capability = { value: 'errors:read', label: 'Ошибки', description: 'Сводка', risk: 'low' }
const profile = { id: 'watch', label: 'Наблюдение', description: 'Только чтение', scopes: ['errors:read'] }
const operation = {
  id: 'errors.get',
  scope: 'errors:read',
  method: 'get',
  description: 'Сводка',
  deprecated: false,
  path_parameters: [],
  confirmation_required: false,
  approval_endpoint: null,
}
const catalog = (change: Fields = {}) => ({
  capabilities: [capability],
  profiles: [profile],
  operations: [operation],
  max_expiry_days: 90,
  max_privileged_expiry_days: 7,
  approval_ttl_seconds: 120,
  oauth,
  ...change,
})
const operations = (change: Fields) => catalog({ operations: [{ ...operation, ...change }] })

it('reads the catalogue', () => {
  expect(parseMcpCatalog(catalog())).toMatchObject({
    operations: [{ method: 'GET', replacement: null }],
    maxExpiryDays: 90,
    maxPrivilegedExpiryDays: 7,
    approvalTtlSeconds: 120,
    oauth: { issuer: `${origin}/`, token_endpoint: `${origin}/oauth/token` },
  })
  expect(parseMcpCatalog(catalog({ oauth: pat })).oauth).toEqual(pat)
})

it.each([
  ['a profile with an unknown scope', catalog({ profiles: [{ ...profile, scopes: ['admin:read'] }] })],
  ['an operation with an unknown scope', operations({ scope: 'admin:read' })],
  ['an unknown method', operations({ method: 'HEAD' })],
  ['an operation that doesn’t say where it is approved', operations({ approval_endpoint: undefined })],
  [
    'an operation approved elsewhere',
    operations({ confirmation_required: true, approval_endpoint: '/approve' }),
  ],
  ['two capabilities of one name', catalog({ capabilities: [capability, capability] })],
  ['a longer life for more rights', catalog({ max_privileged_expiry_days: 91 })],
  ['more than its mode has', catalog({ oauth: { ...pat, issuer: null } })],
  ['a mode that contradicts itself', catalog({ oauth: { ...oauth, pat_enabled: false } })],
  ['an address with a password', catalog({ oauth: { ...oauth, issuer: 'https://a:b@kivrel.example' } })],
  ['an address of another kind', catalog({ oauth: { ...oauth, issuer: 'javascript:alert(1)' } })],
])('refuses a catalogue with %s', (_, reply) =>
  expect(() => parseMcpCatalog(reply)).toThrow('MCP_CONTRACT_INVALID'),
)

const known = new Set(['errors:read', 'admin:read'])
const inDays = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString()
const id = '00000000-0000-4000-8000-000000000311'
const sent = { name: 'Дежурный', scopes: ['errors:read', 'admin:read'], allowed_ips: ['203.0.113.7', '::1'] }
const token = {
  ...sent,
  id,
  client_id: id,
  admin_id: 2,
  token_prefix: 'kvmcp_0123456789',
  created_at: inDays(0),
  expires_at: inDays(7),
  last_used_at: '',
}

it.each([
  ['active', {}],
  ['expired', { expires_at: inDays(-1) }],
  ['revoked', { expires_at: inDays(-1), revoked_at: inDays(-2) }],
])('reads a token that is %s', (state, change) => {
  const [read] = parseMcpTokenList({ tokens: [{ ...token, ...change }] }, known)
  expect(read).toMatchObject({ ...sent, admin_id: '2', last_used_at: null })
  expect(mcpTokenStateOf(read!)).toBe(state)
})

it.each([
  ['a secret, even an empty one', { token: null }],
  ['a client of another id', { client_id: id.replace('311', '312') }],
  ['a scope that nobody knows', { scopes: ['errors:write'] }],
  ['an address twice', { allowed_ips: ['::1', '::1'] }],
])('refuses the whole list for a token with %s', (_, change) =>
  expect(() => parseMcpTokenList({ tokens: [{ ...token, ...change }] }, known)).toThrow(
    'MCP_CONTRACT_INVALID',
  ),
)

it('takes the secret out of a new token', () => {
  const secret = `kvmcp_0123456789_${'a'.repeat(43)}`
  const created = (change: Fields = {}) =>
    parseMcpCreatedToken({ token: { ...token, token: secret, ...change } }, known, sent)
  expect(created().secret).toBe(secret)
  expect(created().token).not.toHaveProperty('token')
  for (const other of [
    { token: undefined },
    { name: 'Другой' },
    { allowed_ips: [...sent.allowed_ips].reverse() },
    { expires_at: inDays(-1) },
    { revoked_at: inDays(0) },
  ]) {
    expect(() => created(other), JSON.stringify(other)).toThrow('MCP_CONTRACT_INVALID')
  }
})

it('a change is what was sent, a revocation is revoked', () => {
  const changed = (change: Partial<McpToken>, expected?: typeof sent, expectedId = id) =>
    parseMcpTokenChange({ token: { ...token, ...change } }, known, expectedId, expected)
  expect(changed({}, sent)).toMatchObject(sent)
  expect(changed({ revoked_at: inDays(0) }).revoked_at).toBeTruthy()
  expect(() => changed({})).toThrow()
  expect(() => changed({ revoked_at: inDays(0) }, sent)).toThrow()
  expect(() => changed({ scopes: ['errors:read'] }, sent)).toThrow()
  expect(() => changed({}, sent, id.replace('311', '312'))).toThrow()
})

it('an approval is for the operation that was asked for, and not over yet', () => {
  const approval = {
    approval_token: 'a'.repeat(43),
    operation_id: 'users.delete',
    input_sha256: 'A0'.repeat(32),
    expires_at: inDays(1),
  }
  const read = (change: Fields = {}) =>
    parseMcpApproval({ approval: { ...approval, ...change } }, 'users.delete')
  expect(read()).toMatchObject({ token: approval.approval_token, operationId: 'users.delete' })
  expect(() => read({ operation_id: 'users.list' })).toThrow()
  expect(() => read({ expires_at: inDays(-1) })).toThrow()
  expect(() => read({ input_sha256: 'A0' })).toThrow()
})

it.each([
  ['rejected', { action: 'login_rejected', details: { success: true } }],
  ['failure', { details: { outcome: 'failure' } }],
  [
    'failure',
    {
      details: { ...Object.fromEntries(Array.from({ length: 40 }, (_, n) => [`m${n}`, n])), success: false },
    },
  ],
  ['success', { details: null }],
])('reads a row of the log as %s', (result, change) => {
  const row = { id: 7, actor_type: 'mcp', action: 'login', created_at: inDays(0), ...change }
  expect(parseAdminAuditList({ activity: [row] })).toMatchObject([{ id: '7', admin_id: null, result }])
  expect(() => parseAdminAuditList({ activity: [row, row] })).toThrow()
})
