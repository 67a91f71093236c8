/** Whoever holds one of these changes things: they are given only with password and second factor, and for few days. */
const privilegedMcpScopes: readonly string[] = [
  'admin:write',
  'system:control',
  'security:manage',
  'critical:execute',
  'superadmin:full',
]
export const arePrivileged = (scopes: readonly string[]) =>
  scopes.some(scope => privilegedMcpScopes.includes(scope))

/** Whether a token with these scopes may do what needs that one. */
export const hasScope = (scopes: readonly string[], needed: string) =>
  scopes.includes(needed) || scopes.includes('superadmin:full')
