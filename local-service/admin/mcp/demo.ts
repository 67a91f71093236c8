/*
 * Fills the state with four tokens, a log of past actions and one pending request, so that the
 * token, activity and request routes have something to show. Times are given as minutes back from
 * now, and a negative count lies ahead. Fixed ids tie the parts together: the request and several
 * log rows name the same tokens that plantTokens adds. Tokens and log rows both go in oldest
 * first, because the code that lists them relies on that order.
 */
import { ago, days, hours, idOf } from '../../demo'
import type { State } from '../../state'
import { profiles } from './catalog'
import { addActivity, addToken, type Activity } from './records'

/**
 * The number needs three digits: nine zeros and 311 make the twelve characters that a UUID ends
 * with.
 */
const id = (number: number) => `00000000-0000-4000-8000-000000000${number}`
const [janitor, watcher, expired, revoked] = [311, 312, 313, 314].map(id) as [string, string, string, string]

/** Two agents at work and two that were, what has happened, and a request to delete somebody. */
export function plantMcp(state: State) {
  plantTokens(state)
  // addActivity puts each row in front, so starting from the oldest leaves the one from 8 minutes
  // ago at index 0.
  for (const [minutes, actor_type, admin_id, action, details] of past.toReversed()) {
    addActivity(state, { actor_type, admin_id, action, details }, ago(minutes))
  }
  // Pending and with a day left, which are the two things the decision route demands before it
  // takes an answer.
  state.mcpRequests.set(id(301), {
    request_id: id(301),
    operation_id: 'users.delete',
    token_id: janitor,
    description: 'Удалить пользователя и его данные',
    status: 'pending',
    expires_at: ago(-1 * days),
    operation_input: {
      path_parameters: { user_id: idOf('pavel') },
      query: { notify: false },
      body: {
        reason: 'Почта и телефон не подтверждены 200 дней',
        keep: [
          { name: 'payments', days: 365 },
          { name: 'reports', days: 90 },
        ],
      },
    },
  })
}

function plantTokens(state: State) {
  const observe = profiles[0]!.scopes
  // Added first because the token list reverses the map: the last one added, janitor, comes out on
  // top. This one would have 50 more days, so only revoked_at makes it inactive.
  addToken(state, {
    id: revoked,
    admin_id: '1',
    name: 'Проба подключения',
    scopes: observe,
    allowed_ips: [],
    created_at: ago(40 * days),
    expires_at: ago(-50 * days),
    last_used_at: ago(39 * days),
    revoked_at: ago(38 * days),
  })
  // Never revoked, but its end is 5 days past, so isActive turns it down by date alone.
  addToken(state, {
    id: expired,
    admin_id: '1',
    name: 'Отчёт за ноябрь',
    scopes: ['errors:read', 'release:read'],
    allowed_ips: [],
    created_at: ago(35 * days),
    expires_at: ago(5 * days),
    last_used_at: ago(6 * days),
  })
  addToken(state, {
    id: watcher,
    admin_id: '1',
    name: 'Диагностика сервера',
    scopes: observe,
    allowed_ips: ['203.0.113.7', '198.51.100.0/24'],
    created_at: ago(12 * days),
    expires_at: ago(-18 * days),
    last_used_at: ago(20),
  })
  // When the planted request runs, its log row takes admin_id from this token.
  addToken(state, {
    id: janitor,
    admin_id: '2',
    name: 'Уборка старых аккаунтов',
    scopes: ['admin:read', 'critical:execute'],
    allowed_ips: [],
    created_at: ago(2 * days),
    expires_at: ago(-5 * days),
    last_used_at: ago(8),
  })
}

/**
 * An age of 2 * days + 3 is three minutes before 2 * days, so the refused attempt comes just
 * before the successful one.
 */
type Row = [minutes: number, Activity['actor_type'], admin: string | null, action: string, details: object]

/** Newest first. */
const past: Row[] = [
  [8, 'mcp', '2', 'mcp_operation_requested', { operation_id: 'users.delete', token_id: janitor }],
  [20, 'mcp', '1', 'mcp_operation', { operation_id: 'system.health.get', outcome: 'success' }],
  [3 * hours, 'mcp', '1', 'mcp_operation', { operation_id: 'errors.summary.get', outcome: 'failure' }],
  [5 * hours, 'admin', '2', 'settings_update', { keys: ['maxRequestsPerDay'] }],
  [1 * days, 'system', null, 'backup_created', { success: true, size_mb: 214 }],
  [2 * days, 'admin', '2', 'mcp_token_create', { token_id: janitor }],
  [2 * days + 3, 'admin', '2', 'mcp_token_create_rejected', { reason: 'REAUTH_FAILED' }],
  [5 * days, 'system', null, 'mcp_token_expired', { token_id: expired }],
  [12 * days, 'admin', '1', 'mcp_token_create', { token_id: watcher }],
  [35 * days, 'admin', '1', 'mcp_token_create', { token_id: expired }],
  [38 * days, 'admin', '1', 'mcp_token_revoke', { token_id: revoked }],
  [40 * days, 'admin', '1', 'mcp_token_create', { token_id: revoked }],
]
