import { statusOf } from '@/server/api/requestErrors'

/** The service was not reached, or can't answer just now. */
export function isRetryableCallRequestError(failure: unknown): boolean {
  const status = statusOf(failure)
  return status === 0 || [408, 425, 429].includes(status) || status >= 500
}
