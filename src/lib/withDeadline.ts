import { codedError } from './codedError'

/**
 * Gives the work `ms` milliseconds; then its signal is aborted and the caller gets the error. Work that can tell that
 * it gets on may ask for as many again by `extend`. A caller who can lose interest before hands over their own signal.
 */
export async function withDeadline<T>(
  ms: number,
  work: (signal: AbortSignal, extend: () => void) => Promise<T>,
  expired: () => Error = () => codedError('DEADLINE_EXCEEDED'),
  caller?: AbortSignal,
): Promise<T> {
  if (caller?.aborted) throw caller.reason
  const limit = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  let leave = () => {}
  let extend = () => {}
  const end = new Promise<never>((_, reject) => {
    extend = () => {
      clearTimeout(timer)
      timer = setTimeout(() => {
        reject(expired())
        limit.abort()
      }, ms)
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
