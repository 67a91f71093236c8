import { API_PROBE_SUCCESS_EVENT } from '../connectivity'
import { logger } from '../logger'
import { client } from './client'
import { isUnanswered } from './requestErrors'

/** Whether the service itself answers, and not a hotel's sign-in page. */
export async function canReachApi(timeout = 5000): Promise<boolean> {
  try {
    const health = await client.get<{ status?: unknown; version?: unknown; service?: unknown }>('/health', {
      params: { _t: Date.now() },
      timeout,
      dedup: false,
      connectivityProbe: true,
      skipAuthRefresh: true,
      retries: 0,
      headers: { Accept: 'application/json' },
    })
    const { status, version, service } = health
    const named = typeof version === 'string' && version.trim() !== ''
    const isReached = status === 'OK' && named && (service ?? 'kivrel-api') === 'kivrel-api'
    if (isReached) window.dispatchEvent(new Event(API_PROBE_SUCCESS_EVENT))
    return isReached
  } catch (error) {
    logger.warn('🌐 API reachability check failed:', (error as Error).message)
    return false
  }
}

/** Whether something that could not be sent should wait on the device for a better connection. */
export async function shouldQueueOffline(error: unknown = null): Promise<boolean> {
  if ((error as { retryable?: boolean } | null)?.retryable === false) return false
  return (!navigator.onLine || isUnanswered(error)) && !(await canReachApi())
}
