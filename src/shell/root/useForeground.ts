import { onScopeDispose } from 'vue'
import { isNativeShell } from '@/lib/nativeShell'
import { appPlugin } from '@/phone/appPlugin'
import { appForegroundMarker } from '@/server/api/appForegroundMarker'

/** Follows whether somebody has the application in front of them; every request tells the service. */
export function useForeground(onReturn: () => void) {
  appForegroundMarker.start()
  let hasChanged = false

  async function followPhone() {
    const handle = await appPlugin.addListener('appStateChange', ({ isActive }) => {
      hasChanged = true
      appForegroundMarker.setNativeActive(isActive)
      if (isActive) onReturn()
    })
    const { isActive } = await appPlugin.getState()
    // What was told meanwhile is newer.
    if (!hasChanged) appForegroundMarker.setNativeActive(isActive)
    return handle
  }

  const following = isNativeShell() ? followPhone().catch(() => undefined) : undefined
  onScopeDispose(async () => {
    appForegroundMarker.stop()
    await (await following)?.remove()
  })
}
