/**
 * Runs tasks one after the other, in the order of the calls. A failed task does not stop the ones behind it.
 * A task that waits for its own queue waits for ever.
 */
export function createSerialQueue() {
  let last: Promise<unknown> = Promise.resolve()

  return function run<T>(task: () => T | Promise<T>): Promise<T> {
    const result = last.then(task)
    last = result.catch(() => {})
    // A copy of its own, so that a failure nobody handles is still reported.
    return result.then(value => value)
  }
}
