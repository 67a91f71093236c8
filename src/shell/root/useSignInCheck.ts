import { ref } from 'vue'
import { useRouter } from 'vue-router'
import { isNativeShell } from '@/lib/nativeShell'
import { localStore } from '@/lib/safeStorage'
import { REMEMBER_ME } from '@/server/auth/authStorage'
import { useAuthStore } from '@/server/auth/authStore'
import { writeNativeAuthCredential } from '@/server/auth/nativeCredential'
import { logger } from '@/server/logger'
import { safeReturnPath } from '@/server/auth/returnPath'
import { featureHooks } from '@/server/featureHooks'
import { nativePushTokenBridge } from '@/server/push/nativePushTokenBridge'
import { fenceEndedSessionPush } from './endedSessionPushFence'

const loadPlugins = async () => (await import('@/phone/nativePlugins')).plugins

/**
 * Settles who is signed in when the application starts: asks the service, and tells the phone, which sends
 * positions by itself. Somebody may sign in or out during any of the waits; then the rest is no longer ours to do.
 */
export function useSignInCheck() {
  const router = useRouter()
  const auth = useAuthStore()
  /** From here on tracking may be started again. */
  const rootReady = ref(false)

  async function settle() {
    // Its configuration may come over a bad line, and the sign-in needs none of it.
    if (isNativeShell()) void attempt('The plugins of the phone', async () => (await loadPlugins()).init())
    const isRemembered = localStore.read(REMEMBER_ME) === 'true'
    await attempt('The check of the sign-in', auth.checkAuth)

    const session = auth.captureAuthSession()
    const isCurrent = () => auth.isAuthSessionCurrent(session) && auth.token === session.authToken
    const token = (auth.authBootstrapState === 'verified' && session.authToken?.trim()) || null
    const user = token && isCurrent() ? auth.user : null

    // While the service can't be asked, the phone goes on for whoever was signed in.
    const isKnown = Boolean(token) || !session.authToken
    if (isNativeShell() && isKnown) await settlePhone(token, isCurrent, user?.is_available_to_help === true)
    rootReady.value = true
    if (!token || !user || !isCurrent()) return

    const copy = await writeNativeAuthCredential(token, isCurrent)
    if (copy === 'unconfirmed') logger.warn('The secure storage could not be confirmed')
    void attempt('Push messages', async () => {
      const push = await featureHooks.pushClient()
      if (isCurrent()) await push.initializePushNotifications()
    })
    // The guard has led them away from the other pages for visitors.
    const { path, query } = router.currentRoute.value
    if (isRemembered && isCurrent() && path === '/register')
      void router.push(safeReturnPath(query.redirect) ?? '/map')
  }

  async function settlePhone(token: string | null, isCurrent: () => boolean, isHelper: boolean) {
    const isConfirmed = await attempt('Native auth synchronization could not be confirmed', async () => {
      const plugins = await loadPlugins()
      if (!isCurrent()) throw new Error('The sign-in has changed')
      const { success } = await plugins.updateAuthToken(token ?? '')
      if (success === true && isCurrent()) return
      if (token) await plugins.clearAuthTokenIfCurrent(token)
      throw new Error('The phone has not taken the sign-in')
    })
    if (!token && auth.authBootstrapState === 'anonymous' && isCurrent()) {
      void fenceEndedSessionPush({
        bridge: nativePushTokenBridge,
        isCurrent: () => isCurrent() && !auth.token,
      })
    }
    if (!token || !isHelper || !isConfirmed || !isCurrent()) return
    await attempt('Background location restore failed:', () => restoreTracking(token, isCurrent))
  }

  async function restoreTracking(token: string, isCurrent: () => boolean) {
    const plugins = await loadPlugins()
    if (!isCurrent()) return
    await plugins.startBackgroundLocation()
    if (!isCurrent()) await plugins.clearAuthTokenIfCurrent(token)
  }

  return { rootReady, settle }
}

/** No failure here may stop the start; whether it went well. */
async function attempt(what: string, work: () => Promise<unknown>): Promise<boolean> {
  try {
    await work()
    return true
  } catch (error) {
    logger.warn(what, (error as Error).message)
    return false
  }
}
