import { asRecord, isRecord } from '@/lib/unknown'

export const ADMIN_ROLES = ['super_admin', 'admin', 'moderator'] as const
export type AdminRole = (typeof ADMIN_ROLES)[number]

export type AdminPermission =
  'system_diagnostics' | 'user_management' | 'system_settings' | 'database_management' | 'logs_access'

/** An administrator as the service describes them. It may send more than is named here; all of it is kept. */
export interface AdminProfile {
  id: string
  username: string
  role: string
  permissions: Record<string, unknown>
  full_name?: string | null
  email?: string | null
  last_login?: string | null
  [more: string]: unknown
}

export type AdminAccess = { role: AdminRole; permissions: Record<string, unknown> }

/** What each address asks for: a permission, or one of these roles. An address not named here is open to nobody. */
export const ADMIN_PATH_ACCESS: Record<string, AdminPermission | readonly AdminRole[]> = {
  '/admin/dashboard': 'system_diagnostics',
  '/admin/users': 'user_management',
  '/admin/requests': 'user_management',
  '/admin/reports': 'user_management',
  '/admin/support': 'user_management',
  '/admin/assistant': ADMIN_ROLES,
  '/admin/chats-moderation': 'user_management',
  '/admin/call-stats': 'system_diagnostics',
  '/admin/fingerprint-map': 'system_diagnostics',
  '/admin/analytics': 'system_diagnostics',
  '/admin/articles': 'system_settings',
  '/admin/channels': 'system_settings',
  '/admin/blocks': 'system_settings',
  '/admin/notifications': 'user_management',
  '/admin/finance': 'database_management',
  '/admin/bulk': 'user_management',
  '/admin/logs': 'logs_access',
  '/admin/work-journal': 'logs_access',
  '/admin/errors': 'logs_access',
  '/admin/backups': 'system_settings',
  '/diagnostics': 'system_diagnostics',
  '/vehicle': ['super_admin'],
  '/admin/system': 'system_diagnostics',
  '/admin/super': 'system_diagnostics',
  '/admin/terminal': 'system_diagnostics',
  '/admin/settings': 'system_settings',
  '/admin/mcp': ['super_admin'],
  '/admin/roles': ['super_admin'],
}

/** Where an administrator starts: on the first of these screens that is open to them. */
export const ADMIN_LANDING_PATHS: Record<AdminRole, string[]> = {
  super_admin: ['/admin/dashboard'],
  admin: ['/admin/dashboard', '/admin/users', '/admin/logs', '/diagnostics', '/admin/finance'],
  moderator: ['/admin/users'],
}

/** The profile when it names an administrator of a known role, else null. */
export function normalizeAdminProfile(value: unknown): AdminProfile | null {
  const profile = asRecord(value)
  const id = String(profile.id ?? '').trim()
  const username = typeof profile.username === 'string' && profile.username.trim()
  if (!id || !username || !isRecord(profile.permissions) || !normalizeAdminAccess(profile)) return null
  return { ...profile, id, username } as AdminProfile
}

export function normalizeAdminAccess(value: unknown): AdminAccess | null {
  const profile = asRecord(value)
  const role = ADMIN_ROLES.find(name => name === String(profile.role).trim())
  return role ? { role, permissions: asRecord(profile.permissions) } : null
}

/** All of these take a profile or its access; nobody has no rights. */
type Admin = AdminProfile | AdminAccess | null

export function hasAdminPermission(admin: Admin, permission: AdminPermission): boolean {
  const access = normalizeAdminAccess(admin)
  return access?.role === 'super_admin' || access?.permissions[permission] === true
}

/** Whether the screen of this address is open to them; query and hash don't matter. */
export function canAccessAdminPath(admin: Admin, path: string): boolean {
  const access = normalizeAdminAccess(admin)
  const needed = ADMIN_PATH_ACCESS[/^\/[^?#]*/.exec(path)?.[0] ?? '']
  if (!access || !needed) return false
  return typeof needed === 'string' ? hasAdminPermission(access, needed) : needed.includes(access.role)
}

export function adminLandingPath(admin: Admin): string | null {
  const access = normalizeAdminAccess(admin)
  return (access && ADMIN_LANDING_PATHS[access.role].find(path => canAccessAdminPath(access, path))) ?? null
}

/** The address itself when it is open to them, else where they start. */
export const resolveAdminPath = (admin: Admin, path: string): string | null =>
  canAccessAdminPath(admin, path) ? path : adminLandingPath(admin)
