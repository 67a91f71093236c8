import { onScopeDispose, watch, type Ref } from 'vue'
import { isPhoneBrowser } from '@/lib/isPhoneBrowser'
import { isNativeShell } from '@/lib/nativeShell'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { useAuthStore } from '@/server/auth/authStore'
import { readUser } from '@/server/auth/sessionCheck'
import { featureHooks, type LocationStartResult } from '@/server/featureHooks'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { lazyFeatures } from './lazyFeatures'
import { onReturn } from './onReturn'
import { createTrackingRecovery, type TrackingConditions } from './trackingRecovery'

const ASK_AGAIN_MS = 60_000

/**
 * Whoever is ready to help stays found, and whoever drives to somebody is seen coming: their position is sent again after
 * every reload or interruption.
 */
export function useTrackingRecovery(rootReady: Ref<boolean>) {
  const auth = useAuthStore()
  const isReady = () => auth.user?.is_available_to_help === true
  const isVerified = () => auth.authBootstrapState === 'verified'

  function createRecovery(
    isWanted: () => boolean,
    startTracking: (conditions: TrackingConditions) => Promise<LocationStartResult>,
  ) {
    const readConditions = () => ({
      enabled: rootReady.value,
      authToken: auth.token,
      verified: isVerified(),
      ready: isWanted(),
      session: auth.captureAuthSession(),
    })
    const recovery = createTrackingRecovery({ readConditions, checkAuth: auth.checkAuth, startTracking })
    onScopeDispose(recovery.dispose)
    return recovery
  }

  const readiness = createRecovery(isReady, async ({ session }) => {
    const { plugins } = await import('@/phone/nativePlugins')
    const isWanted = rootReady.value && auth.isAuthSessionCurrent(session) && isReady() && isVerified()
    return isWanted ? plugins.startBackgroundLocation({ userInitiated: false }) : { superseded: true }
  })
  // Only phones end an application that somebody is still using, and keep what it was about.
  const drive = createRecovery(isNativeShell, async () => {
    const { resumeInterruptedPositions } = await lazyFeatures.interruptedDrive()
    return { success: await resumeInterruptedPositions() }
  })
  // On the road the line may be gone for longer than anybody tries.
  useSocketEvents({ 'socket:connected': drive.recover })

  function recover() {
    void readiness.recover()
    void drive.recover()
  }
  watch([rootReady, () => auth.token, () => auth.authBootstrapState, isReady], () => {
    if (rootReady.value && isVerified()) recover()
  })

  // Whoever withdraws on another device doesn't want to be found by this one either, and nothing tells it live.
  const asking = useLatest()
  async function checkReadiness() {
    const run = asking.start()
    const { is_available_to_help } = readUser(await apiService.getMe())
    if ((is_available_to_help === true) === isReady()) return
    // Until they are there somebody waits for them, whichever device they have set out with.
    const isAwaited = async () => (await lazyFeatures.freeToHelp()).checkDriving(run)
    if (isReady() && (await isAwaited())) return
    await auth.refreshUser()
  }
  const askAgain = () => void checkReadiness().catch(() => {}) // the next time will come
  // Who is ready again there is found by the phone that they take along. A computer may stand at home.
  onReturn(() => (isReady() || (auth.isAuthenticated && isPhoneBrowser())) && askAgain())
  const timer = setInterval(() => isReady() && askAgain(), ASK_AGAIN_MS)
  onScopeDispose(() => clearInterval(timer))
  watch(isReady, async ready => {
    if (!ready) await (await featureHooks.backgroundLocation()).stopUnlessWanted()
  })
  return { recover }
}
