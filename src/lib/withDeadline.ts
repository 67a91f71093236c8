import { codedError } from './codedError'

/**
 * Gives the work `ms` milliseconds; then its signal is aborted and the caller gets the error. A caller who can lose
 * interest before that hands over their own signal.
 */
export async function withDeadline<T>(
  ms: number,
  work: (signal: AbortSignal) => Promise<T>,
  expired: () => Error = () => codedError('DEADLINE_EXCEEDED'),
  caller?: AbortSignal,
): Promise<T> {
  if (caller?.aborted) throw caller.reason
  const limit = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  let leave = () => {}
  const end = new Promise<never>((_, reject) => {
    timer = setTimeout(() => {
      reject(expired())
      limit.abort()
    }, ms)
    leave = () => {
      reject(caller!.reason)
      limit.abort(caller!.reason)
    }
  })
  caller?.addEventListener('abort', leave)
  try {
    return await Promise.race([work(limit.signal), end])
  } finally {
    clearTimeout(timer)
    caller?.removeEventListener('abort', leave)
  }
}
