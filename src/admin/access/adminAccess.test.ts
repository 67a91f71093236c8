import { expect, it } from 'vitest'
import { adminLandingPath, canAccessAdminPath, normalizeAdminProfile, resolveAdminPath } from './adminAccess'

const admin = (role: string, ...held: string[]) => ({
  id: '1',
  username: 'olga',
  role,
  permissions: Object.fromEntries(held.map(name => [name, true])),
})

it.each([
  [admin('super_admin'), '/admin/roles', true],
  [admin('super_admin'), '/admin/nowhere', false],
  [admin('super_admin'), 'constructor', false],
  [admin('admin', 'user_management'), '/admin/users?search=x#top', true],
  [admin('admin', 'user_management'), '/admin/users/', false],
  [admin('admin', 'user_management'), '/admin/logs', false],
  [admin('admin', 'system_diagnostics'), '/vehicle', false],
  [admin('moderator'), '/admin/assistant', true],
  [{ ...admin('admin'), permissions: { logs_access: 'yes' } }, '/admin/logs', false],
  [admin('user', 'user_management'), '/admin/users', false],
  [null, '/admin/users', false],
])('%j at %s: %s', (profile, path, open) => expect(canAccessAdminPath(profile, path)).toBe(open))

it.each([
  [admin('super_admin'), '/admin/dashboard'],
  [admin('admin', 'logs_access', 'database_management'), '/admin/logs'],
  [admin('admin', 'database_management'), '/admin/finance'],
  [admin('moderator', 'user_management'), '/admin/users'],
  [admin('admin', 'system_settings'), '/admin/settings'],
  [admin('moderator', 'logs_access'), '/admin/logs'],
  [admin('moderator'), null],
])('%j starts at %s', (profile, path) => expect(adminLandingPath(profile)).toBe(path))

it('keeps the address after signing in only when it is open', () => {
  const moderator = admin('moderator', 'user_management')
  expect(resolveAdminPath(moderator, '/admin/support?ticket=7')).toBe('/admin/support?ticket=7')
  expect(resolveAdminPath(moderator, '//evil.example')).toBe('/admin/users')
})

it.each([
  ['no name', { username: ' ' }],
  ['no id', { id: null }],
  ['an unknown role', { role: 'owner' }],
  ['a list of permissions', { permissions: [] }],
])('takes nobody with %s for an administrator', (_, changes) =>
  expect(normalizeAdminProfile({ ...admin('admin'), ...changes })).toBeNull(),
)
