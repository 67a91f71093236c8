/** Calls that come while the work is running share its outcome instead of starting it again. */
export function singleFlight<Args extends unknown[], T>(work: (...args: Args) => Promise<T>) {
  let running: Promise<T> | undefined

  function call(...args: Args): Promise<T> {
    if (running) return running
    const mine = (async () => work(...args))().finally(() => {
      if (running === mine) running = undefined
    })
    return (running = mine)
  }

  return Object.assign(call, {
    /** What runs now is nobody's any more, such as after a sign-out: the next call starts anew. */
    forget() {
      running = undefined
    },
  })
}
