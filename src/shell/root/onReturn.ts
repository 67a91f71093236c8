import { listen } from '@/lib/listen'
import { isNativeShell } from '@/lib/nativeShell'
import { appPlugin } from '@/phone/appPlugin'

/** Calls whenever somebody comes back to the application, perhaps several times for one return. */
export function onReturn(call: () => unknown) {
  listen(document, 'visibilitychange', () => document.hidden || call())
  listen(window, 'focus', call)
  if (isNativeShell()) {
    appPlugin.addListener('appStateChange', ({ isActive }) => isActive && call()).catch(() => {})
  }
}
