import { onScopeDispose } from 'vue'
import { pause } from './pause'

const MERGED_MS = 300

/**
 * Makes a load that may be asked for at any time: what comes together is loaded once, and what comes while it runs is
 * loaded after it, so that the last reply is never an old one; whoever waits for it gets that one. The load must not
 * reject. Once the scope that it is made in has ended, such as a component's, nothing is loaded any more.
 *
 * While news keep coming, each rest is twice as long as the last one, up to `longestRestMs`.
 */
export function mergedReload(load: () => Promise<void>, longestRestMs = MERGED_MS) {
  let isWanted = false
  let running: Promise<void> | undefined
  let isOver = false
  let rest = MERGED_MS
  let loadedAt = -Infinity
  onScopeDispose(() => (isOver = true), true)

  async function run() {
    while (isWanted) {
      const goesOn = performance.now() - loadedAt < rest
      rest = goesOn ? Math.min(rest * 2, longestRestMs) : MERGED_MS
      await pause(rest)
      if (isOver) return
      isWanted = false
      await load()
      loadedAt = performance.now()
    }
    running = undefined
  }
  return function reload() {
    isWanted = true
    return (running ??= run())
  }
}
