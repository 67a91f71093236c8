import { pause } from './pause'

const MERGED_MS = 300

/**
 * Makes a load that may be asked for at any time: what comes together is loaded once, and what comes while it runs is
 * loaded after it, so that the last reply is never an old one. The load must not reject.
 */
export function mergedReload(load: () => Promise<void>) {
  let isWanted = false
  let isRunning = false

  return async function reload() {
    isWanted = true
    if (isRunning) return
    isRunning = true
    while (isWanted) {
      await pause(MERGED_MS)
      isWanted = false
      await load()
    }
    isRunning = false
  }
}
