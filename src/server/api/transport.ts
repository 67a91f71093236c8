import axios, {
  AxiosError,
  isCancel,
  type AxiosAdapter,
  type AxiosResponse,
  type InternalAxiosRequestConfig,
} from 'axios'
import { pause } from '@/lib/pause'
import { isNetworkError } from './requestErrors'

type Request = InternalAxiosRequestConfig

const RETRIED_STATUSES = [408, 425, 429, 502, 503, 504]

/** Whether a failed request may be sent once more: nothing must happen twice. */
function mayRepeat({ method, retrySafe, retryFaults, headers }: Request, failure: unknown): boolean {
  const harmless =
    ['get', 'head', 'options'].includes(method!) || retrySafe || Boolean(headers.get('Idempotency-Key'))
  const status = (failure as AxiosError).response?.status
  if (!status) return harmless && isNetworkError(failure)
  return harmless && (RETRIED_STATUSES.includes(status) || (retryFaults === true && status >= 500))
}

/** Half a second or a little more, then a second: phones that lost one connection don't all come back at once. */
function retryDelayWithJitter(retry: number): number {
  const base = Math.min(500 * 2 ** (retry - 1), 2000)
  return base + Math.floor(0.25 * base * Math.random())
}

/** A hotel's sign-in page or half a reply: whatever it was, the service has not answered. */
function readable(reply: AxiosResponse): AxiosResponse {
  const { data, config, request } = reply
  if (typeof data !== 'string' || !data || config.responseType) return reply
  try {
    JSON.parse(data)
    return reply
  } catch {
    throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, config as Request, request)
  }
}

/**
 * Sends requests by the standard transport, repeats lost ones and lets identical GETs share one reply.
 * `prepare` makes a request ready for each further attempt.
 */
export function createTransport(standard: AxiosAdapter, prepare: (request: Request) => void) {
  const underWay = new Map<string, Promise<AxiosResponse>>()

  async function deliver(request: Request): Promise<AxiosResponse> {
    const { timeout, retries = 2, resetTimeout, signal } = request
    const begun = performance.now()
    for (let retry = 1; ; retry++) {
      try {
        return readable(await standard(request))
      } catch (failure) {
        const delay = retryDelayWithJitter(retry)
        const inTime = resetTimeout || !timeout || performance.now() - begun + delay < timeout
        if (retry > retries || !inTime || !mayRepeat(request, failure)) throw failure
        await pause(delay, signal as AbortSignal | undefined)
        prepare(request)
      }
    }
  }

  function share(request: Request): Promise<AxiosResponse> {
    const { method, dedup, signal, sessionRevision, sessionScope } = request
    // A GET that was sent before a change must not answer one that comes after it.
    if (method !== 'get') return deliver(request).finally(() => underWay.clear())
    // Whoever can give up a request must not give it up for others.
    if (dedup === false || signal) return deliver(request)

    const key = `${sessionRevision}:${sessionScope}:${axios.getUri(request)}`
    const shared = underWay.get(key)
    if (shared) return shared
    const delivery = deliver(request).finally(() => {
      if (underWay.get(key) === delivery) underWay.delete(key)
    })
    underWay.set(key, delivery)
    return delivery
  }

  /** Callers leave their marks on replies, errors and requests: each gets copies of its own. */
  return async function transport(request: Request): Promise<AxiosResponse> {
    try {
      return { ...(await share(request)), config: request }
    } catch (error) {
      if (!(error instanceof AxiosError) || isCancel(error)) throw error
      const { message, code, request: sent, response } = error
      throw new AxiosError(message, code, request, sent, response && { ...response, config: request })
    }
  }
}
