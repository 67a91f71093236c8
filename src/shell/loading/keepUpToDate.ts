import { onScopeDispose } from 'vue'
import { listen } from '@/lib/listen'
import { localStore } from '@/lib/safeStorage'
import { wsService } from '@/server/live/wsService'

const PAUSE_MS = 10_000
const CHANGED_KEY = 'kivrelChangedAt'

/** Nobody else tells the other windows of this browser what a person does in this one. */
export const tellOtherWindows = () => void localStore.write(CHANGED_KEY, String(Date.now()))

/**
 * For whoever waits for what others do. The live connection tells of it; as long as there is none, the service is asked
 * again and again. Nobody asks for a page that is out of sight: it catches up when people come back to it.
 */
export function keepUpToDate(
  reload: () => unknown,
  {
    /** For when only the clock gives a reason. */
    ask = reload,
    /** The live connection isn’t enough: the last reply may have been lost, or not everything is told live. */
    isUnsure = (): boolean => false,
  } = {},
) {
  const lookAgain = () => void (document.hidden || reload())
  const timer = setInterval(() => {
    if (!document.hidden && (!wsService.isConnected || isUnsure())) ask()
  }, PAUSE_MS)
  onScopeDispose(() => clearInterval(timer), true)
  listen(document, 'visibilitychange', lookAgain)
  listen(window, 'focus', lookAgain)
  listen(window, 'storage', ({ key }) => key === CHANGED_KEY && lookAgain())
}
