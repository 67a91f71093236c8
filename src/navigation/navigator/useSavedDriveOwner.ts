import { computed, watch } from 'vue'
import { useAuthStore } from '@/server/auth/authStore'

/** Whose drives are kept on the device: whoever is certainly signed in, also without a connection. */
export function useSavedDriveOwner() {
  const auth = useAuthStore()
  const ownerId = computed(() => {
    const isCertain = ['verified', 'offline-cached'].includes(auth.authBootstrapState)
    return (isCertain && auth.user?.id) || null
  })
  /** Not somebody whose sign-in could only not be checked yet. */
  const isSignedOut = computed(() => auth.authBootstrapState === 'anonymous' && !auth.token)
  /** Resolves once it is known who is signed in: right after a reload it isn't yet. */
  const whenChecked = () =>
    new Promise<void>(resolve =>
      watch(
        () => ['idle', 'checking'].includes(auth.authBootstrapState),
        isChecking => isChecking || resolve(),
        { immediate: true },
      ),
    )
  return { ownerId, isSignedOut, whenChecked }
}
