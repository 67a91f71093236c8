/** An aborted signal ends the pause early. */
export const pause = (ms: number, signal?: AbortSignal) =>
  new Promise<void>(resolve => {
    setTimeout(resolve, ms)
    signal?.addEventListener('abort', () => resolve(), { once: true })
  })
