import { codedError } from './codedError'

/** Gives the work `ms` milliseconds; then its signal is aborted and the caller gets the error. */
export async function withDeadline<T>(
  ms: number,
  work: (signal: AbortSignal) => Promise<T>,
  expired: () => Error = () => codedError('DEADLINE_EXCEEDED'),
): Promise<T> {
  const limit = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const expiry = new Promise<never>((_, reject) => {
    timer = setTimeout(() => {
      reject(expired())
      limit.abort()
    }, ms)
  })
  try {
    return await Promise.race([work(limit.signal), expiry])
  } finally {
    clearTimeout(timer)
  }
}
