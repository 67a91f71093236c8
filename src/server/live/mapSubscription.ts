import { useLatest, type Run } from '@/lib/useLatest'
import type { AckOptions, Acknowledgement } from './acknowledgedEmit'

const RETRY_DELAYS_MS = [200, 400, 800, 1600, 3000, 5000]
/** The same viewport would be refused again. */
const FINAL_CODES = ['MAP_SUBSCRIPTION_COALESCED', 'MAP_SUBSCRIPTION_INVALID', 'MAP_SUBSCRIPTION_UNSUPPORTED']
/** The service gave no reason, or no answer at all: one more try must do. */
const UNEXPLAINED_CODES = ['WS_ACK_TIMEOUT', 'WS_ACK_REJECTED']

/** What became of the first attempt. Later ones go on by themselves. */
interface SubscriptionOutcome {
  success: boolean
  code?: string
  [detail: string]: unknown
}

interface Connection {
  send: (viewport: object, options?: AckOptions) => Promise<Acknowledgement>
  isConnected: () => boolean
}

type Request = () => Promise<Acknowledgement>

/** Keeps the service informed which part of the map is in sight. Only the latest viewport counts. */
export function createMapSubscription({ send, isConnected }: Connection) {
  const subscribing = useLatest()
  let latestRequest: Request | null = null

  async function attempt(run: Run, request: Request, retries = 0): Promise<SubscriptionOutcome> {
    const stale = { success: false, stale: true }
    const pending = { success: false, pending: true, code: 'WS_ACK_DISCONNECTED' }

    if (!run.current) return stale
    if (!isConnected()) return pending
    try {
      const reply = await request()
      return run.current ? reply : stale
    } catch (error) {
      if (!run.current) return stale
      const { code = 'MAP_SUBSCRIPTION_FAILED' } = error as { code?: string }
      if (!isConnected() || code === pending.code) return pending
      if (FINAL_CODES.includes(code)) return { success: false, retryable: false, code }

      const retryInMs = UNEXPLAINED_CODES.includes(code) && retries > 0 ? undefined : RETRY_DELAYS_MS[retries]
      if (!retryInMs) return { success: false, retrying: false, retryExhausted: true, code }
      setTimeout(() => attempt(run, request, retries + 1), retryInMs)
      return { success: false, retrying: true, code, retryInMs }
    }
  }

  return {
    async subscribe(viewport: unknown, options?: AckOptions): Promise<SubscriptionOutcome> {
      if (typeof viewport !== 'object' || !viewport || Array.isArray(viewport)) {
        return { success: false, code: 'MAP_SUBSCRIPTION_INVALID' }
      }
      latestRequest = () => send(viewport, options)
      return attempt(subscribing.start(), latestRequest)
    },

    /** Subscribes again on a new connection. */
    async resume(): Promise<SubscriptionOutcome> {
      return latestRequest ? attempt(subscribing.start(), latestRequest) : { success: false, inactive: true }
    },

    clear() {
      latestRequest = null
      subscribing.end()
    },
  }
}
