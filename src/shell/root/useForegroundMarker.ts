import { onScopeDispose } from 'vue'
import { endListenerWithScope } from '@/lib/listen'
import { isNativeShell } from '@/lib/nativeShell'
import { appPlugin } from '@/phone/appPlugin'
import { appForegroundMarker } from '@/server/api/appForegroundMarker'

/** Follows whether somebody has the application in front of them; every request tells the service. */
export function useForegroundMarker(onReturn: () => void) {
  appForegroundMarker.start()
  onScopeDispose(appForegroundMarker.stop)
  if (!isNativeShell()) return

  let hasChanged = false
  endListenerWithScope(
    appPlugin.addListener('appStateChange', ({ isActive }) => {
      hasChanged = true
      appForegroundMarker.setNativeActive(isActive)
      if (isActive) onReturn()
    }),
  )
  appPlugin.getState().then(
    // What was told meanwhile is newer.
    ({ isActive }) => hasChanged || appForegroundMarker.setNativeActive(isActive),
    () => {},
  )
}
