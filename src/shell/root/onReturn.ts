import { endListenerWithScope, listen } from '@/lib/listen'
import { isNativeShell } from '@/lib/nativeShell'
import { appPlugin } from '@/phone/appPlugin'

/**
 * Calls whenever somebody comes back to the application, perhaps several times for one return. Ends as `listen` does.
 */
export function onReturn(call: () => unknown): () => void {
  const ends = [
    listen(document, 'visibilitychange', () => document.hidden || call()),
    listen(window, 'focus', call),
  ]
  if (isNativeShell()) {
    ends.push(
      endListenerWithScope(appPlugin.addListener('appStateChange', ({ isActive }) => isActive && call())),
    )
  }
  return () => ends.forEach(end => end())
}
