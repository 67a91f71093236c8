import { codedError } from './codedError'

/**
 * Runs the task while no other tab runs one under the same name.
 * Browsers offer such locks only on https and on localhost; elsewhere `withoutLocks` runs instead of the task.
 * A task that waits for the same name waits for ever.
 */
export async function withTabLock<T>(
  name: string,
  task: () => Promise<T>,
  withoutLocks = (): T | Promise<T> => {
    throw codedError('TAB_LOCK_UNAVAILABLE')
  },
): Promise<T> {
  return navigator.locks ? await navigator.locks.request(name, task) : withoutLocks()
}
