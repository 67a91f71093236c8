/** Calls that come while the work is running share its outcome instead of starting it again. */
export function singleFlight<Args extends unknown[], T>(work: (...args: Args) => Promise<T>) {
  let running: Promise<T> | undefined

  return (...args: Args): Promise<T> =>
    (running ??= work(...args).finally(() => {
      running = undefined
    }))
}
