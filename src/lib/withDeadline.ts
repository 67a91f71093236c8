import { codedError } from './codedError'

/** Gives the work `ms` milliseconds; then its signal is aborted and the caller gets an error with `code`. */
export async function withDeadline<T>(
  ms: number,
  work: (signal: AbortSignal) => Promise<T>,
  code = 'DEADLINE_EXCEEDED',
): Promise<T> {
  const limit = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const expiry = new Promise<never>((_, reject) => {
    timer = setTimeout(() => {
      reject(codedError(code))
      limit.abort()
    }, ms)
  })
  try {
    return await Promise.race([work(limit.signal), expiry])
  } finally {
    clearTimeout(timer)
  }
}
