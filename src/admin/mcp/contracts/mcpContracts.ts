import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { anyId, defineContract, object } from '@/lib/defineContract'
import { isRecord } from '@/lib/unknown'
import { isSame } from '../../frame/isSame'
import {
  list,
  moment,
  momentOrNone,
  oneOf,
  operationId,
  scope,
  text,
  tokenId,
  uniqueRecords,
  wholeNumberBetween,
} from './mcpFields'
import { redactMcpDetails } from './redactMcpDetails'

/* What the service tells about the agents of others: what they can do, who of them has access, and what has happened. */

const CODE = 'MCP_CONTRACT_INVALID'
function demand(holds: boolean) {
  if (!holds) throw codedError(CODE)
}

const Capability = object({
  value: scope,
  label: text(120),
  description: text(500),
  risk: oneOf(['low', 'medium', 'high', 'critical']),
})
export type McpCapability = v.InferOutput<typeof Capability>

/** Scopes that are usually given together. */
const Profile = object({
  id: v.pipe(text(64), v.regex(/^[a-z][a-z\d_-]*$/)),
  label: text(120),
  description: text(500),
  scopes: list(scope, 1),
})

const Operation = v.pipe(
  object({
    id: operationId,
    scope,
    method: v.pipe(v.string(), v.toUpperCase(), oneOf(['GET', 'POST', 'PUT', 'PATCH', 'DELETE'])),
    description: text(500),
    deprecated: v.boolean(),
    replacement: v.nullish(operationId, null),
    path_parameters: list(v.pipe(text(80), v.regex(/^[a-z][a-z\d_]*$/i)), 0, 20),
    confirmation_required: v.boolean(),
    approval_endpoint: v.nullable(v.string()),
  }),
  v.check(
    ({ confirmation_required, approval_endpoint }) =>
      approval_endpoint === (confirmation_required ? '/api/v1/admin/mcp/approvals' : null),
  ),
)
export type McpOperation = v.InferOutput<typeof Operation>

const webAddress = v.pipe(
  text(2048),
  v.url(),
  v.transform(address => new URL(address)),
  v.check(({ protocol, username, password }) => /^https?:$/.test(protocol) && !username && !password),
  v.transform(({ href }) => href),
)
const oauth = {
  oauth_enabled: v.literal(true),
  issuer: webAddress,
  resource: webAddress,
  resource_metadata_url: webAddress,
  authorization_server_metadata_url: webAddress,
  token_endpoint: webAddress,
  grant_types_supported: list(oneOf(['client_credentials']), 1, 8),
  token_endpoint_auth_methods_supported: list(oneOf(['client_secret_basic']), 1, 8),
  access_token_ttl_seconds: wholeNumberBetween(300, 3600),
}
/** How agents sign in: with the token itself, by OAuth, or either way. */
const OAuthConfig = v.variant('mode', [
  v.strictObject({ mode: v.literal('pat'), oauth_enabled: v.literal(false), pat_enabled: v.literal(true) }),
  v.object({ mode: v.literal('oauth'), pat_enabled: v.literal(false), ...oauth }),
  v.object({ mode: v.literal('hybrid'), pat_enabled: v.literal(true), ...oauth }),
])
export type McpOAuthConfig = v.InferOutput<typeof OAuthConfig>

const Catalog = defineContract(
  CODE,
  v.pipe(
    object({
      capabilities: uniqueRecords(Capability, 'value', 1, 64),
      profiles: uniqueRecords(Profile, 'id', 1, 16),
      operations: uniqueRecords(Operation, 'id', 0, 300),
      max_expiry_days: wholeNumberBetween(1, 3650),
      max_privileged_expiry_days: wholeNumberBetween(1, 3650),
      approval_ttl_seconds: wholeNumberBetween(1, 600),
      oauth: OAuthConfig,
    }),
    v.check(catalog => catalog.max_privileged_expiry_days <= catalog.max_expiry_days),
    v.check(({ capabilities, profiles, operations }) => {
      const used = [...profiles.flatMap(({ scopes }) => scopes), ...operations.map(({ scope }) => scope)]
      return areKnown(used, new Set(capabilities.map(({ value }) => value)))
    }),
    v.transform(({ max_expiry_days, max_privileged_expiry_days, approval_ttl_seconds, ...catalog }) => ({
      ...catalog,
      maxExpiryDays: max_expiry_days,
      maxPrivilegedExpiryDays: max_privileged_expiry_days,
      approvalTtlSeconds: approval_ttl_seconds,
    })),
  ),
)
export type McpCatalog = ReturnType<typeof Catalog.read>
export const parseMcpCatalog = (reply: unknown): McpCatalog => Catalog.read(reply)

type Known = ReadonlySet<string>
const areKnown = (scopes: string[], known: Known) => scopes.every(scope => known.has(scope))

const token = {
  id: tokenId,
  admin_id: v.pipe(anyId, v.maxLength(80)),
  name: text(100, 3),
  token_prefix: text(80, 3),
  client_id: tokenId,
  scopes: list(scope, 1),
  allowed_ips: list(text(80)),
  expires_at: moment,
  last_used_at: momentOrNone,
  revoked_at: momentOrNone,
  created_at: moment,
}
const isItsOwnClient = ({ id, client_id }: { id: string; client_id: string }) => id === client_id

/** The secret is told once, when the token is made: whoever sends it later has a fault, and nothing of that is shown. */
const Token = v.pipe(
  object({ ...token, token: v.exactOptional(v.never()) }),
  v.check(token => isItsOwnClient(token)),
)
export type McpToken = v.InferOutput<typeof Token>

export function mcpTokenStateOf({ revoked_at, expires_at }: McpToken): 'active' | 'expired' | 'revoked' {
  if (revoked_at) return 'revoked'
  return isLater(expires_at) ? 'active' : 'expired'
}
const isLater = (time: string) => Date.parse(time) > Date.now()

const Tokens = defineContract(CODE, object({ tokens: uniqueRecords(Token, 'id', 0, 1000) }))
export function parseMcpTokenList(reply: unknown, known: Known): McpToken[] {
  const { tokens } = Tokens.read(reply)
  demand(tokens.every(({ scopes }) => areKnown(scopes, known)))
  return tokens
}

type Sent = Pick<McpToken, 'name' | 'scopes' | 'allowed_ips'>
const isAsSent = (token: McpToken, { name, scopes, allowed_ips }: Sent) =>
  isSame([token.name, token.scopes, token.allowed_ips], [name, scopes, allowed_ips])

const CreatedToken = defineContract(
  CODE,
  object({
    token: v.pipe(
      object({ ...token, token: text(1024, 24) }),
      v.check(token => isItsOwnClient(token)),
    ),
  }),
)
/** The new token, and apart from it the secret that nobody will be told again. */
export function parseMcpCreatedToken(reply: unknown, known: Known, sent: Sent) {
  const { token: secret, ...token } = CreatedToken.read(reply).token
  demand(areKnown(token.scopes, known) && isAsSent(token, sent) && mcpTokenStateOf(token) === 'active')
  return { token, secret }
}

const ChangedToken = defineContract(CODE, object({ token: Token }))
/** The token with what was sent; nothing was sent to revoke it. */
export function parseMcpTokenChange(reply: unknown, known: Known, id: string, sent?: Sent): McpToken {
  const { token } = ChangedToken.read(reply)
  demand(token.id === id && areKnown(token.scopes, known))
  demand(sent ? !token.revoked_at && isAsSent(token, sent) : Boolean(token.revoked_at))
  return token
}

const Approval = defineContract(
  CODE,
  object({
    approval: v.pipe(
      object({
        approval_token: text(1024, 24),
        operation_id: operationId,
        input_sha256: v.pipe(text(64), v.regex(/^[\da-f]{64}$/i)),
        expires_at: v.pipe(moment, v.check(isLater)),
      }),
      v.transform(({ approval_token, operation_id, input_sha256, expires_at }) => ({
        token: approval_token,
        operationId: operation_id,
        inputSha256: input_sha256,
        expiresAt: expires_at,
      })),
    ),
  }),
)
/** Lets one agent call one operation once, with exactly one input. */
export type McpApproval = ReturnType<typeof parseMcpApproval>
export function parseMcpApproval(reply: unknown, operationId: string) {
  const { approval } = Approval.read(reply)
  demand(approval.operationId === operationId)
  return approval
}

type Details = Record<string, unknown>

const AuditEntry = v.pipe(
  object({
    id: v.pipe(anyId, v.maxLength(100)),
    admin_id: v.nullish(v.pipe(anyId, v.maxLength(80)), null),
    actor_type: oneOf(['admin', 'mcp', 'system']),
    action: text(160),
    details: v.nullish(v.custom<Details>(isRecord), {}),
    created_at: moment,
  }),
  // What has come of it stands in the details, maybe in a part of them that isn't kept.
  v.transform(({ details, ...entry }) => ({
    ...entry,
    result: resultOf(entry.action, details),
    details: redactMcpDetails(details),
  })),
)
export type AdminAuditEntry = v.InferOutput<typeof AuditEntry>

function resultOf(action: string, { outcome, success }: Details): 'rejected' | 'failure' | 'success' {
  if (action.endsWith('_rejected')) return 'rejected'
  return outcome === 'failure' || success === false ? 'failure' : 'success'
}

const Audit = defineContract(CODE, object({ activity: uniqueRecords(AuditEntry, 'id', 0, 500) }))
export const parseAdminAuditList = (reply: unknown): AdminAuditEntry[] => Audit.read(reply).activity
