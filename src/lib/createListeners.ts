import { callEach } from './callEach'

/** When a listener throws, `hasFailed` gets the error, and the others are still told. */
export function createListeners<Told = void>(hasFailed: (error: unknown) => void = () => {}) {
  const listeners = new Set<(told: Told) => void>()
  return {
    tell: (told: Told) => callEach(listeners, listener => listener(told), hasFailed),
    /** Returns the end of the listening. */
    add(listener: (told: Told) => void) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
  }
}
