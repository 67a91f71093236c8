import { asRecord, isRecord } from '@/lib/unknown'
import { routes } from '@/shell/routes'

export const ADMIN_ROLES = ['super_admin', 'admin', 'moderator'] as const
export type AdminRole = (typeof ADMIN_ROLES)[number]

type AdminPermission =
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

type AdminAccess = { role: AdminRole; permissions: Record<string, unknown> }

declare module 'vue-router' {
  interface RouteMeta {
    /** What an administrators' screen asks for: a permission, or one of these roles. */
    adminAccess?: AdminPermission | readonly AdminRole[]
    /** These roles start here, or on the next such screen that is open to them. */
    startOf?: readonly AdminRole[]
  }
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
  const address = /^[^?#]*/.exec(path)![0]
  const needed = routes.find(route => route.path === address)?.meta?.adminAccess
  if (!access || !needed) return false
  return typeof needed === 'string' ? hasAdminPermission(access, needed) : needed.includes(access.role)
}

export function adminLandingPath(admin: Admin): string | null {
  const access = normalizeAdminAccess(admin)
  const start =
    access &&
    routes.find(({ path, meta }) => meta?.startOf?.includes(access.role) && canAccessAdminPath(access, path))
  return start?.path ?? null
}

/** The address itself when it is open to them, else where they start. */
export const resolveAdminPath = (admin: Admin, path: string): string | null =>
  canAccessAdminPath(admin, path) ? path : adminLandingPath(admin)
