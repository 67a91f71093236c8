import { watch } from 'vue'
import type { RouteLocation, RouteLocationRaw } from 'vue-router'
import { listen } from '@/lib/listen'
import { router } from '@/shell/router'
import { adminLandingPath, canAccessAdminPath, type AdminProfile } from './adminAccess'
import { adminProfile, verifyAdminSession } from './adminSession'

const RECHECK_MS = 60_000

const signInFor = ({ fullPath }: RouteLocation) => ({
  path: '/admin/login',
  query: { redirect: fullPath },
})

/** Nobody, once the service refuses the session; where it can't be asked, the administrator goes on. */
async function recheckAdminSession(): Promise<AdminProfile | null> {
  let result = await verifyAdminSession()
  // Another tab has signed in during the check.
  if (result.kind === 'superseded') result = await verifyAdminSession()
  return 'profile' in result ? result.profile : null
}

/** Leads administrators to the screens that their rights cover, and to these only. */
export async function guardAdminRoute(to: RouteLocation): Promise<RouteLocationRaw | true> {
  const profile = await recheckAdminSession()
  const landing = adminLandingPath(profile)
  if (!to.meta.requiresAdmin) return landing ?? true // the sign-in
  if (!landing) return signInFor(to)
  return canAccessAdminPath(profile, to.path) || landing
}

/** Whoever loses a right leaves its screen at once, also when another tab has signed out while it was loading. */
watch(
  [adminProfile, router.currentRoute],
  ([profile, shown]) => {
    if (!shown.meta.requiresAdmin || canAccessAdminPath(profile, shown.path)) return
    void router.replace(adminLandingPath(profile) ?? signInFor(shown))
  },
  { flush: 'sync' },
)

function recheckAdminRoute() {
  const isShown = router.currentRoute.value.meta.requiresAdmin && !document.hidden
  if (isShown) void verifyAdminSession({ force: true })
}
listen(window, 'focus', recheckAdminRoute)
listen(document, 'visibilitychange', recheckAdminRoute)
setInterval(recheckAdminRoute, RECHECK_MS)
