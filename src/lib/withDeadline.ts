import { codedError } from './codedError'

/**
 * Gives the work `ms` milliseconds; then its signal is aborted and the caller gets the error. Work that can tell that
 * it gets on may ask for as many again by `extend`, or for `Infinity`. A caller who can lose interest before hands over
 * their own signal.
 */
export async function withDeadline<T>(
  ms: number,
  work: (signal: AbortSignal, extend: (more?: number) => void) => Promise<T>,
  expired: () => Error = () => codedError('DEADLINE_EXCEEDED'),
  caller?: AbortSignal,
): Promise<T> {
  if (caller?.aborted) throw caller.reason
  const limit = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  let leave = () => {}
  let extend = (_more?: number) => {}
  const end = new Promise<never>((_, reject) => {
    extend = (more = ms) => {
      clearTimeout(timer)
      if (more === Infinity) return
      timer = setTimeout(() => {
        reject(expired())
        limit.abort()
      }, more)
    }
    extend()
    leave = () => {
      reject(caller!.reason)
      limit.abort(caller!.reason)
    }
  })
  caller?.addEventListener('abort', leave)
  try {
    return await Promise.race([work(limit.signal, extend), end])
  } finally {
    clearTimeout(timer)
    caller?.removeEventListener('abort', leave)
  }
}
