import { useRouter } from 'vue-router'
import { useAuthStore } from '@/server/auth/authStore'
import { pendingScreen } from '../recovery/pendingScreen'
import { routeAccessGuard } from '../routeGuards'

/** Whoever's sign-in the service no longer accepts is asked for a new one, and then comes back to their screen. */
export function useSignInRedirect() {
  const router = useRouter()
  const auth = useAuthStore()

  /** The guard let them in by what the device knew then, also to a screen that is still on its way. */
  async function askGuardAgain() {
    const screen = pendingScreen.value ?? router.currentRoute.value
    if (auth.token || !screen.meta.requiresAuth) return
    const way = await routeAccessGuard(screen)
    if (typeof way !== 'boolean') await router.replace(way)
  }

  auth.$onAction(({ name, after }) => {
    if (name === 'checkAuth') after(askGuardAgain)
    // The person is out at once; what is left to do may take a while.
    if (name === 'logoutRejectedSessionIfCurrent') queueMicrotask(askGuardAgain)
  })
}
