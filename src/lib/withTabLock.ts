import { codedError } from './codedError'
import { pause } from './pause'

/** What the tab before has written can be read here only up to 5 ms after its lock (measured in Chromium). */
const SETTLED_MS = 20

/**
 * Runs the task while no other tab runs one under the same name, and with what they have stored in sight.
 * Browsers offer such locks only on https and on localhost; elsewhere `withoutLocks` runs instead of the task.
 * It also runs when another tab, perhaps one that the phone has put to sleep, doesn't give way for `patience` ms.
 * A task that waits for the same name waits for ever.
 */
export async function withTabLock<T>(
  name: string,
  task: () => Promise<T>,
  withoutLocks = (): T | Promise<T> => {
    throw codedError('TAB_LOCK_UNAVAILABLE')
  },
  patience?: number,
): Promise<T> {
  if (!navigator.locks) return withoutLocks()
  const waiting = new AbortController()
  const timer = patience && setTimeout(() => waiting.abort(), patience)
  let begun = false
  try {
    return await hold(name, { signal: waiting.signal }, async () => {
      begun = true
      clearTimeout(timer)
      await pause(SETTLED_MS)
      return task()
    })
  } catch (error) {
    if (begun || !waiting.signal.aborted) throw error
    return withoutLocks()
  }
}

/** Runs the task at once. Whoever comes after it no longer waits for the tab that has held the lock until now. */
export const withStolenTabLock = <T>(name: string, task: () => Promise<T>): Promise<T> =>
  hold(name, { steal: true }, task)

/** The task goes on, and has its own outcome, when another tab takes the lock meanwhile. */
async function hold<T>(name: string, options: LockOptions, task: () => Promise<T>): Promise<T> {
  let running: Promise<T> | undefined
  try {
    return await navigator.locks.request(name, options, () => (running = task()))
  } catch (error) {
    if (running) return running
    throw error
  }
}
