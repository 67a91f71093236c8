/** An aborted signal ends the pause early. */
export const pause = (ms: number, signal?: AbortSignal) =>
  new Promise<void>(resolve => {
    function end() {
      clearTimeout(timer)
      signal?.removeEventListener('abort', end)
      resolve()
    }
    const timer = setTimeout(end, ms)
    signal?.addEventListener('abort', end)
  })
