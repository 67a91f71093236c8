import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { isNativeShell } from '@/lib/nativeShell'
import { getStoredUser } from '@/server/auth/authStorage'
import { useAuthStore } from '@/server/auth/authStore'
import { createTrackingRecovery } from '../native/trackingRecovery'

/**
 * Whoever is ready to help stays found: sending their position is taken up after every interruption. A browser that
 * would have to ask for its position is left alone.
 */
export function useTracking(rootReady: Ref<boolean>) {
  const auth = useAuthStore()
  const isNative = isNativeShell()
  const isGranted = ref(isNative)
  if (!isNative) void readPermission().then(granted => (isGranted.value = granted))
  const isReady = () => auth.user?.is_available_to_help === true
  const isVerified = () => auth.authBootstrapState === 'verified'

  const { recover, dispose } = createTrackingRecovery({
    readState: () => ({
      enabled: isGranted.value && rootReady.value,
      authToken: auth.token,
      verified: isVerified(),
      ready: isReady(),
      session: auth.captureAuthSession(),
    }),
    checkAuth: auth.checkAuth,
    async startTracking({ session }) {
      const { plugins } = await import('../native/nativePlugins')
      // Unlike this tab, the storage knows of a readiness that another one has withdrawn.
      const isStillReady = getStoredUser()?.is_available_to_help === true
      const isWanted = rootReady.value && auth.isAuthSessionCurrent(session) && isStillReady && isVerified()
      return isWanted ? plugins.startBackgroundLocation({ userInitiated: false }) : { superseded: true }
    },
  })

  watch([rootReady, isGranted, () => auth.token, () => auth.authBootstrapState, isReady], () => {
    if (rootReady.value && isVerified()) void recover()
  })
  onScopeDispose(dispose)
  return { recover }
}

async function readPermission(): Promise<boolean> {
  const permission = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => null)
  return permission?.state === 'granted'
}
