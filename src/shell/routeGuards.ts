import type { RouteLocation, RouteLocationRaw } from 'vue-router'
import { getAuthToken, getRefreshToken } from '@/server/auth/authStorage'
import { safeReturnPath } from '@/server/auth/returnPath'
import { readTokenExpiry } from '@/server/auth/tokens'
import { otherRooms } from './root/otherRooms'

/** By what the device knows, so that screens open offline. A refresh token is enough: requests renew the other. */
const hasSignIn = () => Number(readTokenExpiry(getAuthToken())) > Date.now() || Boolean(getRefreshToken())

/** Decides before each navigation whether the screen may be shown, and where to go instead. */
export async function routeAccessGuard(to: RouteLocation): Promise<RouteLocationRaw | boolean> {
  if (to.meta.requiresAdmin || to.name === 'admin-login') {
    // Drivers never need this.
    const { guardAdminRoute } = await otherRooms.adminGuard()
    return guardAdminRoute(to)
  }
  if (to.meta.requiresAuth) return hasSignIn() || { path: '/login', query: { redirect: to.fullPath } }
  if (to.name === 'home') return hasSignIn() ? '/dashboard' : true
  if (to.name === 'login' && hasSignIn()) return safeReturnPath(to.query.redirect) ?? '/dashboard'
  return true
}
