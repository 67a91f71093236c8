/*
 * Serves the owners' side of agent access: tokens, the activity log, approvals for single
 * operations and the requests that wait for a decision. Input passes a schema, then the state is
 * checked, then password and code where rights or operations call for them, and only after that
 * does anything change and get noted. This order matters, because a refusal is thrown and must
 * leave tokens and requests as they were. All of it works on the maps and the log in the shared
 * state, and running an operation here means marking its request and adding a log row.
 */
import { randomBytes } from 'node:crypto'
import { isIP } from 'node:net'
import * as v from 'valibot'
import { arePrivileged, hasScope } from '../../../src/admin/mcp/contracts/mcpScopes'
import { ago, days } from '../../demo'
import { rowsUpTo } from '../../fields'
import { fingerprint } from '../../fingerprint'
import { allow, find, invalid, type Refusal } from '../../refusal'
import type { Service } from '../../service'
import type { AdminAccount } from '../access/administrator'
import { StepUp, stepUp } from '../access/secondFactor'
import { approvalSeconds, capabilities, catalog, longest, operations } from './catalog'
import { addActivity, addToken, isActive, type McpRequest } from './records'

const Log = v.object({
  limit: rowsUpTo(500),
  actor_type: v.optional(v.picklist(['admin', 'mcp', 'system'])),
})

const lifetime = v.pipe(v.number(), v.integer(), v.minValue(1))
/** Such as "203.0.113.7" or "198.51.100.0/24". */
function isAddress(text: string) {
  const [address = '', bits = '0', ...more] = text.split('/')
  // Text that is no address gets 128 too, but falls at the isIP test below.
  const most = isIP(address) === 4 ? 32 : 128
  return isIP(address) > 0 && /^\d{1,3}$/.test(bits) && Number(bits) <= most && !more.length
}
const address = v.pipe(v.string(), v.check(isAddress, 'Проверьте адреса: это должны быть IP или сети CIDR'))

/**
 * Shared by creation and change, so a PATCH has to send name, scopes and addresses in full. The
 * StepUp fields may be absent here; confirm asks for them only when they are needed.
 */
const rights = {
  name: v.pipe(v.string(), v.trim(), v.minLength(3), v.maxLength(100)),
  scopes: v.pipe(v.array(v.picklist(capabilities.map(({ value }) => value))), v.nonEmpty()),
  allowed_ips: v.pipe(v.array(address), v.maxLength(64)),
  ...StepUp,
}
const NewToken = v.object({ ...rights, expires_in_days: lifetime })
/**
 * Without a lifetime the token keeps its present end, unless privileged scopes shorten it.
 */
const ChangedToken = v.object({ ...rights, expires_in_days: v.optional(lifetime) })

const Approval = v.object({
  token_id: v.string(),
  operation_id: v.string(),
  operation_input: v.record(v.string(), v.unknown()),
  ...StepUp,
})
const Decision = v.object({ decision: v.picklist(['approve', 'reject']), ...StepUp })

const PRIVILEGED = 'CONFIRM:privileged-mcp-access'
const OPERATION = 'CONFIRM:approve-mcp-operation'

/**
 * ago counts backwards in minutes, so the minus sign turns it into a time ahead.
 */
const inDays = (count: number) => ago(-count * days)

/** What agents of others may do: their tokens, and the operations that somebody has to approve. */
export function adminMcp({ admin, state }: Service) {
  const owners = admin('super_admin')

  const note = ({ id }: AdminAccount, action: string, details: object) =>
    addActivity(state, { actor_type: 'admin', admin_id: id, action, details })

  /** Asks for password and code once more; the log also tells of those who didn't have them. */
  function confirm(admin: AdminAccount, action: string, marker: string, sent: Parameters<typeof stepUp>[2]) {
    // Has to be called before the state is touched: a refusal is noted as, say,
    // mcp_token_create_rejected and thrown on, which ends the request there.
    try {
      stepUp(admin, marker, sent)
    } catch (refusal) {
      note(admin, `${action}_rejected`, { reason: (refusal as Refusal).code })
      throw refusal
    }
  }

  owners('GET', '/admin/mcp/capabilities', () => catalog(state))
  owners('GET', '/admin/mcp/activity', Log, ({ input: { limit, actor_type } }) => ({
    activity: state.adminActivity.filter(row => !actor_type || row.actor_type === actor_type).slice(0, limit),
  }))

  // The map keeps the order of insertion, so reversing a copy puts the newest first.
  owners('GET', '/admin/mcp/tokens', () => ({ tokens: [...state.mcpTokens.values()].reverse() }))
  owners('POST', '/admin/mcp/tokens', NewToken, ({ admin, input }) => {
    const { name, scopes, allowed_ips, expires_in_days } = input
    // Comes before confirm, so too long a lifetime is a plain validation error and leaves no row
    // in the log.
    checkLifetime(scopes, expires_in_days)
    if (arePrivileged(scopes)) confirm(admin, 'mcp_token_create', PRIVILEGED, input)
    const expires_at = inDays(expires_in_days)
    const { token, secret } = addToken(state, { admin_id: admin.id, name, scopes, allowed_ips, expires_at })
    note(admin, 'mcp_token_create', { token_id: token.id })
    // The secret is added to a copy. The stored token stays without it, so later lists can't show
    // it.
    return { token: { ...token, token: secret } }
  })
  owners('PATCH', '/admin/mcp/tokens/:id', ChangedToken, ({ admin, params, input }) => {
    const token = find(state.mcpTokens, params.id)
    const { name, scopes, allowed_ips, expires_in_days } = input
    allow({ who: true, when: isActive(token) })
    if (expires_in_days) checkLifetime(scopes, expires_in_days)
    // Old and new scopes count together: taking critical:execute away from a token needs password
    // and code just as granting it does.
    if (arePrivileged([...token.scopes, ...scopes])) confirm(admin, 'mcp_token_update', PRIVILEGED, input)
    // The schema starts at 1, so a falsy value can only mean that no lifetime was sent.
    const wanted = expires_in_days ? inDays(expires_in_days) : token.expires_at
    const latest = inDays(longest.privilegedDays)
    // A token with 30 days left that gains a privileged scope is cut to the privileged maximum;
    // one with 3 days left keeps them. The times are compared as text, which follows time only
    // while both have the same ISO form.
    const expires_at = arePrivileged(scopes) && wanted > latest ? latest : wanted
    // Changes the object inside the map, so id, prefix and creation time stay.
    Object.assign(token, { name, scopes, allowed_ips, expires_at })
    note(admin, 'mcp_token_update', { token_id: token.id })
    return { token }
  })
  owners('DELETE', '/admin/mcp/tokens/:id', ({ admin, params }) => {
    const token = find(state.mcpTokens, params.id)
    // Only an earlier revocation stands in the way; a token that has run out can still be revoked.
    allow({ who: true, repeated: Boolean(token.revoked_at) })
    token.revoked_at = ago(0)
    note(admin, 'mcp_token_revoke', { token_id: token.id })
    return { token }
  })

  owners('POST', '/admin/mcp/approvals', Approval, ({ admin, input }) => {
    const { token_id, operation_id, operation_input } = input
    const token = find(state.mcpTokens, token_id)
    // Stays undefined both for an unknown id and for an operation that needs no confirmation; the
    // next check refuses the two alike.
    const operation = operations.find(
      ({ id, confirmation_required }) => id === operation_id && confirmation_required,
    )
    // The test for operation must stand before hasScope, which reads its scope.
    allow({ who: true, when: isActive(token) && !!operation && hasScope(token.scopes, operation.scope) })
    confirm(admin, 'mcp_approval_create', OPERATION, input)
    note(admin, 'mcp_approval_create', { token_id, operation_id })
    // Bound to one operation and to a fingerprint of its input. JSON.stringify keeps the order of
    // keys, so the same fields in another order give another fingerprint. The seconds are divided
    // by 60 because ago takes minutes.
    const approval = {
      approval_token: randomBytes(32).toString('base64url'),
      operation_id,
      input_sha256: fingerprint(JSON.stringify(operation_input)),
      expires_at: ago(-approvalSeconds / 60),
    }
    return { approval }
  })

  owners('GET', '/admin/mcp/requests/:id', ({ params }) => {
    const request = find(state.mcpRequests, params.id)
    // A GET that changes state: the first look after an approval runs the request, and its new
    // status keeps later looks from running it again.
    if (request.status === 'approved') run(request)
    return { request }
  })
  owners('POST', '/admin/mcp/requests/:id/decision', Decision, ({ admin, params, input }) => {
    const request = find(state.mcpRequests, params.id)
    const { request_id, operation_id, status, expires_at } = request
    // Once expires_at has passed, a pending request can be neither approved nor rejected.
    allow({ who: true, when: status === 'pending' && Date.parse(expires_at) > Date.now() })
    // Comes before the status changes, so a wrong password leaves the request pending for another
    // try. Rejecting needs no confirmation.
    if (input.decision === 'approve') confirm(admin, 'mcp_request_approve', OPERATION, input)
    request.status = input.decision === 'approve' ? 'approved' : 'rejected'
    note(admin, `mcp_request_${input.decision}`, { request_id, operation_id })
    return { request }
  })

  /** Agents wait for the word: by the time somebody looks again, the operation has run. */
  function run(request: McpRequest) {
    const { operation_id, token_id } = request
    Object.assign(request, { status: 'completed', result: { operation_id, status: 200 } })
    // The row names the administrator the token belongs to, who needn't be the one who approved.
    const admin_id = find(state.mcpTokens, token_id).admin_id
    const details = { operation_id, outcome: 'success' }
    addActivity(state, { actor_type: 'mcp', admin_id, action: 'mcp_operation', details })
  }
}

function checkLifetime(scopes: string[], wanted: number) {
  // The maximum itself is allowed: with a limit of 7 days, 7 passes and 8 is refused.
  const most = arePrivileged(scopes) ? longest.privilegedDays : longest.days
  if (wanted > most) throw invalid(`С такими правами токен живёт не больше ${most} дней`)
}
