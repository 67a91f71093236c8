import { START_LOCATION, type RouteLocation, type RouteLocationRaw } from 'vue-router'
import { getAuthToken, getRefreshToken } from '@/server/auth/authStorage'
import { safeReturnPath } from '@/server/auth/returnPath'
import { readTokenExpiry } from '@/server/auth/tokens'
import { lazyFeatures } from './root/lazyFeatures'
import { isSignedIn } from './root/presence'

/** By what the device knows, so that screens open offline. A refresh token is enough: requests renew the other. */
const hasSignIn = () => Number(readTokenExpiry(getAuthToken())) > Date.now() || Boolean(getRefreshToken())

/** Decides before each navigation whether the screen may be shown, and where to go instead. */
export async function routeAccessGuard(
  to: RouteLocation,
  from: RouteLocation = START_LOCATION,
): Promise<RouteLocationRaw | boolean> {
  if (to.meta.requiresAdmin || to.name === 'admin-login') {
    // Drivers never need this.
    const { guardAdminRoute } = await lazyFeatures.adminGuard()
    return guardAdminRoute(to)
  }
  if (to.meta.requiresAuth) return hasSignIn() || { path: '/login', query: { redirect: to.fullPath } }
  if (to.name === 'home') return hasSignIn() ? '/dashboard' : true
  // A sign-in that could not be renewed keeps nobody from a new one.
  const isKnown = isSignedIn.value || from === START_LOCATION
  if (to.name === 'login' && isKnown && hasSignIn()) return safeReturnPath(to.query.redirect) ?? '/dashboard'
  return true
}
