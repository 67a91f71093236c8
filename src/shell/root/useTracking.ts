import { onScopeDispose, watch, type Ref } from 'vue'
import { createTrackingRecovery } from '@/phone/trackingRecovery'
import { useAuthStore } from '@/server/auth/authStore'

/** Whoever is ready to help stays found: their position is sent again after every reload or interruption. */
export function useTracking(rootReady: Ref<boolean>) {
  const auth = useAuthStore()
  const isReady = () => auth.user?.is_available_to_help === true
  const isVerified = () => auth.authBootstrapState === 'verified'

  const { recover, dispose } = createTrackingRecovery({
    readState: () => ({
      enabled: rootReady.value,
      authToken: auth.token,
      verified: isVerified(),
      ready: isReady(),
      session: auth.captureAuthSession(),
    }),
    checkAuth: auth.checkAuth,
    async startTracking({ session }) {
      const { plugins } = await import('@/phone/nativePlugins')
      const isWanted = rootReady.value && auth.isAuthSessionCurrent(session) && isReady() && isVerified()
      return isWanted ? plugins.startBackgroundLocation({ userInitiated: false }) : { superseded: true }
    },
  })

  watch([rootReady, () => auth.token, () => auth.authBootstrapState, isReady], () => {
    if (rootReady.value && isVerified()) void recover()
  })
  onScopeDispose(dispose)
  return { recover }
}
