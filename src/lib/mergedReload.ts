import { onScopeDispose } from 'vue'
import { pause } from './pause'

const MERGED_MS = 300

/**
 * Makes a load that may be asked for at any time: what comes together is loaded once, and what comes while it runs is
 * loaded after it, so that the last reply is never an old one. The load must not reject. Once the scope that it is made
 * in has ended, such as a component's, nothing is loaded any more.
 */
export function mergedReload(load: () => Promise<void>) {
  let isWanted = false
  let isRunning = false
  let isOver = false
  onScopeDispose(() => (isOver = true), true)

  return async function reload() {
    isWanted = true
    if (isRunning) return
    isRunning = true
    while (isWanted) {
      await pause(MERGED_MS)
      if (isOver) return
      isWanted = false
      await load()
    }
    isRunning = false
  }
}
