import { withDeadline } from '@/lib/withDeadline'
import { accepted } from '../api/replies'

export interface PushRequest {
  limitMs: number
  authToken?: string | null
  body: object
  /** Aborted when the caller has lost interest. */
  signal?: AbortSignal
}

/**
 * Registers or revokes push messages, and rejects unless the service agrees. Not by the REST client: it would renew a
 * token, and wait for the lock that its caller holds.
 */
export function askPushService(method: string, url: string, request: PushRequest) {
  const { limitMs, authToken, body, signal: caller } = request
  const headers = {
    'Content-Type': 'application/json',
    ...(authToken && { Authorization: `Bearer ${authToken}` }),
  }
  async function ask(signal: AbortSignal) {
    const response = await fetch(url, { method, headers, body: JSON.stringify(body), signal })
    if (!response.ok) throw new Error(`The push service answers with ${response.status}`)
    return accepted(await response.json().catch(() => null))
  }
  return withDeadline(limitMs, ask, undefined, caller)
}
