import { computed } from 'vue'
import { useAuthStore } from '@/server/auth/authStore'

/** Whose drives are kept on the device: whoever is certainly signed in, also without a connection. */
export function useNavigationOwner() {
  const auth = useAuthStore()
  const ownerId = computed(() => {
    const isCertain = ['verified', 'offline-cached'].includes(auth.authBootstrapState)
    return (isCertain && auth.user?.id) || null
  })
  /** Not somebody whose sign-in could only not be checked yet. */
  const isSignedOut = computed(() => auth.authBootstrapState === 'anonymous' && !auth.token)
  return { ownerId, isSignedOut }
}
