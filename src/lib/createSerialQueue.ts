/** Runs tasks one after the other, in the order of the calls. A failed task does not stop the ones behind it. */
export function createSerialQueue() {
  let last: Promise<unknown> = Promise.resolve()

  return function run<T>(task: () => T | Promise<T>): Promise<T> {
    const result = last.then(task)
    last = result.catch(() => {})
    return result
  }
}
