import { codedError } from './codedError'

/**
 * Runs the task while no other tab runs one under the same name.
 * Browsers offer such locks only on https and on localhost; without them the task does not run.
 */
export async function withTabLock<T>(name: string, task: () => Promise<T>): Promise<T> {
  if (!navigator.locks) throw codedError('TAB_LOCK_UNAVAILABLE')
  return await navigator.locks.request(name, task)
}
