import { randomBytes, randomUUID } from 'node:crypto'
import type { State } from '../../state'

/** What an agent signs in with. Of its secret nothing is kept: the address that agents call isn't part of this service. */
interface McpToken {
  id: string
  admin_id: string
  name: string
  token_prefix: string
  client_id: string
  scopes: string[]
  allowed_ips: string[]
  expires_at: string
  last_used_at: string | null
  revoked_at: string | null
  created_at: string
}

/** What an agent wants to do, and has to ask for first. */
export interface McpRequest {
  request_id: string
  operation_id: string
  token_id: string
  description: string
  status: 'pending' | 'approved' | 'rejected' | 'executing' | 'completed' | 'unknown'
  expires_at: string
  operation_input: object
  /** Once it has run. */
  result?: { operation_id: string; status: number }
}

/** What somebody has done, or something by itself. */
export interface Activity {
  id: string
  admin_id: string | null
  actor_type: 'admin' | 'mcp' | 'system'
  action: string
  details: object
  created_at: string
}

export const emptyMcp = () => ({
  mcpTokens: new Map<string, McpToken>(),
  mcpRequests: new Map<string, McpRequest>(),
  /** Newest first. */
  adminActivity: [] as Activity[],
})

type Wish = Pick<McpToken, 'admin_id' | 'name' | 'scopes' | 'allowed_ips' | 'expires_at'>

/** A new token, and its secret, which nobody is told again. */
export function addToken(state: State, wish: Wish & Partial<McpToken>) {
  const id = wish.id ?? randomUUID()
  const token_prefix = `kvmcp_${randomBytes(5).toString('hex')}`
  const created_at = new Date().toISOString()
  const token = { token_prefix, last_used_at: null, revoked_at: null, created_at, ...wish, id, client_id: id }
  state.mcpTokens.set(id, token)
  return { token, secret: `${token_prefix}_${randomBytes(32).toString('base64url')}` }
}

export const isActive = ({ revoked_at, expires_at }: McpToken) =>
  !revoked_at && Date.parse(expires_at) > Date.now()

export function addActivity(
  state: State,
  entry: Pick<Activity, 'actor_type' | 'admin_id' | 'action' | 'details'>,
  created_at = new Date().toISOString(),
) {
  state.adminActivity.unshift({ id: randomUUID(), ...entry, created_at })
}
