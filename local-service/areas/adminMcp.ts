import * as v from 'valibot'
import { rowsUpTo } from '../fields'
import { catalog } from '../mcp/catalog'
import { find } from '../refusal'
import type { Service } from '../service'

const Log = v.object({
  limit: rowsUpTo(500),
  actor_type: v.optional(v.picklist(['admin', 'mcp', 'system'])),
})

/** What agents of others may do. */
export function adminMcp({ admin, state }: Service) {
  const owners = admin('super_admin')

  owners('GET', '/admin/mcp/capabilities', () => catalog(state))
  owners('GET', '/admin/mcp/tokens', () => ({ tokens: [...state.mcpTokens.values()].reverse() }))
  owners('GET', '/admin/mcp/activity', Log, ({ input: { limit, actor_type } }) => ({
    activity: state.adminActivity.filter(row => !actor_type || row.actor_type === actor_type).slice(0, limit),
  }))
  owners('GET', '/admin/mcp/requests/:id', ({ params }) => ({ request: find(state.mcpRequests, params.id) }))
}
