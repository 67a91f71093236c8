import { onScopeDispose, shallowRef, watch } from 'vue'
import { endListenerWithScope } from '@/lib/listen'
import { devicePlatform, hasNativePlugin, nativePlugin } from '@/lib/nativeShell'
import { useAuthStore } from '@/server/auth/authStore'
import { useToast } from '../toasts/useToast'
import { normalizeSharePayload, registerShareReceiver, type SharedText } from './sharedText'
import t from './shareTexts'

interface ShareTargetPlugin {
  /** Hands over the text that waits, once. */
  consume(): Promise<{ share?: unknown }>
  addListener(name: 'shareReceived', handler: () => void): Promise<{ remove(): Promise<void> }>
}

const NAME = 'ShareTarget'
const plugin = nativePlugin<ShareTargetPlugin>(NAME)

/** Takes in text that other applications and screens share. It waits here for a sign-in, and for its chat. */
export function useShareIntake() {
  const auth = useAuthStore()
  const shared = shallowRef<SharedText | null>(null)

  function receive(text: SharedText) {
    shared.value = text
    if (!auth.isAuthenticated) useToast().info(t('signIn'))
  }

  async function takeFromPhone() {
    const { isAuthenticated } = auth
    const session = auth.captureAuthSession().generation
    const text = normalizeSharePayload((await plugin.consume()).share)
    const isOurs = !isAuthenticated || session === auth.captureAuthSession().generation
    if (text && isOurs) receive(text)
  }

  // What was shared under one account isn't meant for the chats of the next.
  watch(
    () => auth.user?.id,
    (_, before) => before && (shared.value = null),
    { flush: 'sync' },
  )

  onScopeDispose(registerShareReceiver(receive))
  if (devicePlatform() === 'android' && hasNativePlugin(NAME)) followPhone()

  function followPhone() {
    const take = () => void takeFromPhone().catch(() => {})
    endListenerWithScope(plugin.addListener('shareReceived', take))
    take()
  }

  /** The text has found its chat or was given up. A newer one may have come meanwhile. */
  function settle(text: SharedText) {
    if (shared.value === text) shared.value = null
  }

  return { shared, settle }
}
