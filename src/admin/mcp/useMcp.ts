import { ref, shallowRef } from 'vue'
import { getApiOrigin } from '@/server/apiAddress'
import { protectDraft } from '@/shell/recovery/typing'
import { adminFailureText } from '../frame/adminFailures'
import { adminRequest } from '../frame/adminRequest'
import { useAdminChanges } from '../frame/useAdminChanges'
import { asOnePage, useAdminList } from '../frame/useAdminList'
import {
  parseAdminAuditList,
  parseMcpCatalog,
  parseMcpTokenList,
  type AdminAuditEntry,
  type McpApproval,
  type McpCatalog,
  type McpToken,
} from './contracts/mcpContracts'
import t from './mcpTexts'

/** Where agents find the service, unless its configuration names another place. */
export const ownMcpEndpoint = () => `${getApiOrigin()}/mcp`

export const grantableScopes = ({ capabilities }: McpCatalog) =>
  new Set(capabilities.map(({ value }) => value))

/** What agents may do, the tokens they have, and what has been done: one state for the whole screen. */
export function useMcp() {
  /** Whose actions the log shows; everybody's without one. */
  const actor = ref<AdminAuditEntry['actor_type']>()
  const list = useAdminList(
    async (_, signal) => {
      const only = actor.value ? `&actor_type=${actor.value}` : ''
      const [capabilities, tokens, activity] = await Promise.all(
        ['capabilities', 'tokens', `activity?limit=100${only}`].map(path =>
          adminRequest(`/admin/mcp/${path}`, { signal }),
        ),
      )
      const catalog = parseMcpCatalog(capabilities)
      return {
        ...asOnePage(parseMcpTokenList(tokens, grantableScopes(catalog))),
        catalog,
        activity: parseAdminAuditList(activity),
      }
    },
    { chosen: [actor] },
    () => t('state.loadError'),
    adminFailureText,
  )
  const change = useAdminChanges(list)

  /** The token created last, with its secret: it lives here alone, until it is hidden or the screen is left. */
  const created = shallowRef<{ token: McpToken; secret: string } | null>(null)

  /** Lets an agent call one operation once. What is loaded anew on request begins without it. */
  const approval = shallowRef<McpApproval | null>(null)
  function refresh() {
    approval.value = null
    void list.load()
  }

  // Neither is shown a second time.
  protectDraft(() => Boolean(created.value ?? approval.value))

  return { list, change, actor, created, approval, refresh }
}
export type McpState = ReturnType<typeof useMcp>
