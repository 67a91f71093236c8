/*
 * Holds the fixed catalogue that tells which scopes, ready-made profiles and operations exist for
 * MCP access. Operations and profiles refer to capabilities by their value, and catalog() joins
 * the lists with the lifetimes of tokens and approvals. Only the oauth part depends on state, by
 * config.mcpOauth.
 */
import type { State } from '../../state'

/** What agents of others can be allowed to do. */

export const capabilities = [
  capability('diagnostics:read', 'Состояние системы', 'Состояние базы, памяти и счётчики.', 'low'),
  capability('location-security:read', 'Геозащита', 'Суммарные показатели геозащиты.', 'low'),
  capability('errors:read', 'Сводка ошибок', 'Категории ошибок без данных людей.', 'low'),
  capability('release:read', 'Состояние релиза', 'Версии и сведения о выпуске.', 'low'),
  capability('admin:read', 'Чтение админки', 'Административные данные, в том числе персональные.', 'medium'),
  capability('admin:write', 'Операционное управление', 'Пользователи, заявки и контент.', 'high'),
  capability('system:control', 'Управление системой', 'Кеши, резервные копии и сервисы.', 'high'),
  capability('security:manage', 'Администраторы и права', 'Административные аккаунты и доступ.', 'critical'),
  capability('critical:execute', 'Критические операции', 'Удаления, расчёты и настройки.', 'critical'),
  capability('superadmin:full', 'Полный доступ', 'Все разрешённые возможности.', 'critical'),
]
/**
 * Has to remain a function declaration: the list above calls it while the module loads, which
 * works only because declarations are hoisted. The same goes for profile below.
 */
function capability(value: string, label: string, description: string, risk: string) {
  return { value, label, description, risk }
}

/**
 * The profiles build on each other: operated contains all of these, and the administrator adds
 * system:control to that. A scope added here therefore reaches three profiles at once.
 */
const observed = ['diagnostics:read', 'location-security:read', 'errors:read', 'release:read']
const operated = [...observed, 'admin:read', 'admin:write']

/**
 * The superadmin has the one scope superadmin:full instead of a list. critical:execute and
 * security:manage appear in no other profile, so the scopes of an administrator don’t name
 * users.delete, for instance.
 */
export const profiles = [
  profile('diagnostics', 'Диагностика', 'Только наблюдение.', observed),
  profile('operator', 'Оператор', 'Чтение и обычные действия.', operated),
  profile('administrator', 'Администратор', 'И управление сервисами.', [...operated, 'system:control']),
  profile('superadmin', 'Суперадминистратор', 'Полный доступ.', ['superadmin:full']),
]
function profile(id: string, label: string, description: string, scopes: string[]) {
  return { id, label, description, scopes }
}

/**
 * Defaults for the operations. They are spread first, so what an operation states itself wins, as
 * the deprecated errors.recent.get does. Operations without path parameters share this one array,
 * so it must not be changed in place.
 */
const open = { deprecated: false, replacement: null as string | null, path_parameters: [] as string[] }
const free = { ...open, confirmation_required: false, approval_endpoint: null }
/**
 * For operations that somebody has to approve first; the endpoint tells the client where to ask
 * for it.
 */
const confirmed = {
  ...open,
  confirmation_required: true,
  approval_endpoint: '/api/v1/admin/mcp/approvals',
}

/**
 * A scope must match the value of a capability and a replacement the id of another operation. Both
 * are plain strings, so the compiler won’t notice a misspelt one.
 */
export const operations = [
  {
    ...free,
    id: 'system.health.get',
    scope: 'diagnostics:read',
    method: 'GET',
    description: 'Показать состояние системы',
  },
  {
    ...free,
    id: 'errors.summary.get',
    scope: 'errors:read',
    method: 'GET',
    description: 'Показать сводку ошибок',
  },
  {
    ...free,
    id: 'errors.recent.get',
    scope: 'errors:read',
    method: 'GET',
    description: 'Показать последние ошибки',
    deprecated: true,
    replacement: 'errors.summary.get',
  },
  {
    ...free,
    id: 'requests.cancel',
    scope: 'admin:write',
    method: 'POST',
    description: 'Отменить заявку',
    path_parameters: ['request_id'],
  },
  {
    ...confirmed,
    id: 'users.delete',
    scope: 'critical:execute',
    method: 'DELETE',
    description: 'Удалить пользователя и его данные',
    path_parameters: ['user_id'],
  },
  {
    ...confirmed,
    id: 'payments.reconcile',
    scope: 'critical:execute',
    method: 'POST',
    description: 'Сверить расчёт вручную',
    path_parameters: ['payment_id'],
  },
  {
    ...confirmed,
    id: 'backups.restore',
    scope: 'critical:execute',
    method: 'POST',
    description: 'Восстановить базу из резервной копии',
  },
  {
    ...confirmed,
    id: 'admins.permissions.update',
    scope: 'security:manage',
    method: 'PUT',
    description: 'Изменить права администратора',
    path_parameters: ['admin_id'],
  },
]

const origin = 'https://kivrel.example'
/**
 * All addresses derive from the one origin, so the issuer, the resource and their metadata can’t
 * drift apart.
 */
const oauth = {
  mode: 'hybrid',
  oauth_enabled: true,
  pat_enabled: true,
  issuer: origin,
  resource: `${origin}/mcp`,
  resource_metadata_url: `${origin}/.well-known/oauth-protected-resource/mcp`,
  authorization_server_metadata_url: `${origin}/.well-known/oauth-authorization-server`,
  token_endpoint: `${origin}/oauth/token`,
  grant_types_supported: ['client_credentials'],
  token_endpoint_auth_methods_supported: ['client_secret_basic'],
  access_token_ttl_seconds: 900,
}

/** How many days a token may live, and how many with scopes that change things. */
export const longest = { days: 90, privilegedDays: 7 }
/**
 * In seconds, unlike the lifetimes of tokens above, which are in days.
 */
export const approvalSeconds = 120

/**
 * The config is read at each call, so switching mcpOauth shows in the next reply. When it is off,
 * the oauth part shrinks to the mode and two flags, and no endpoints are given.
 */
export const catalog = ({ config }: State) => ({
  capabilities,
  profiles,
  operations,
  max_expiry_days: longest.days,
  max_privileged_expiry_days: longest.privilegedDays,
  approval_ttl_seconds: approvalSeconds,
  oauth: config.mcpOauth ? oauth : { mode: 'pat', oauth_enabled: false, pat_enabled: true },
})
