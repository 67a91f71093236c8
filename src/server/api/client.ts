import axios, {
  AxiosError,
  type AxiosAdapter,
  type AxiosRequestConfig,
  type InternalAxiosRequestConfig,
} from 'axios'
import { settings } from '@/settings'
import { resolveApiBaseUrl } from '../apiAddress'
import { claimAuthToken, claimStoredToken } from '../auth/authStorage'
import { stopBackgroundLocationOnAuthExpiry } from '../auth/stopBackgroundLocation'
import { clientVersion } from '../clientVersion'
import {
  announceConnectivity,
  API_CONNECTIVITY_FAILURE_EVENT,
  API_CONNECTIVITY_SUCCESS_EVENT,
} from '../connectivity'
import { logger } from '../logger'
import { appForegroundMarker } from './appForegroundMarker'
import { logFailure, userMessageFor } from './failures'
import { createRenewal } from './renewal'
import { isTokenRefusal, isUnanswered, replyOfEarlierSignIn } from './requestErrors'
import { createSessionScope, readBearerToken } from './sessionScope'
import { createTransport } from './transport'

/** Where positions are sent without anybody asking for it. A refusal ends that, or it would go on for ever. */
const BACKGROUND_LOCATION =
  /\/users\/update-location|\/location\/update|\/wifi-fingerprint\/contribute|\/cell-fingerprint\/contribute/

/** Axios as it is here: every call resolves with the body of the reply. */
interface ApiClient {
  request<Reply = unknown>(request: AxiosRequestConfig): Promise<Reply>
  get<Reply = unknown>(url: string, options?: AxiosRequestConfig): Promise<Reply>
  delete<Reply = unknown>(url: string, options?: AxiosRequestConfig): Promise<Reply>
  post<Reply = unknown>(url: string, data?: unknown, options?: AxiosRequestConfig): Promise<Reply>
  put<Reply = unknown>(url: string, data?: unknown, options?: AxiosRequestConfig): Promise<Reply>
  patch<Reply = unknown>(url: string, data?: unknown, options?: AxiosRequestConfig): Promise<Reply>
}

/** Browsers cut off the requests of a page that closes, except those that ask `fetch` to outlive it. */
const inBrowser: AxiosAdapter = request =>
  axios.getAdapter(request.fetchOptions?.keepalive ? 'fetch' : axios.defaults.adapter)(request)

export function createApiClient(standard = inBrowser) {
  const scope = createSessionScope()
  const client = axios.create({
    timeout: 20_000,
    headers: {
      'Content-Type': 'application/json',
      'X-App-Version': clientVersion,
      // By `fetch` Axios would name itself, which Safari sends, and services refuse it from an iPhone's application.
      'User-Agent': false,
    },
    adapter: createTransport(standard, prepare),
    // Phones write logged errors out as JSON, with the token and the passwords of their requests.
    redact: ['url', 'params', 'headers', 'data'],
  })
  const renewal = createRenewal(scope, request => client.request(request))

  /** Before a request is sent, and before every repetition. */
  function prepare(request: InternalAxiosRequestConfig) {
    scope.stamp(request)
    request.startedAt = performance.now()
    const { foregroundHeader } = settings
    request.headers.delete(foregroundHeader)
    if (foregroundHeader && appForegroundMarker.header())
      request.headers.set(foregroundHeader, 'KivrelForeground')
    request.baseURL = resolveApiBaseUrl()
  }

  client.interceptors.request.use(request => {
    prepare(request)
    // The transport writes the type of a form itself, with the boundary between its fields.
    if (request.data instanceof FormData) request.headers.delete('Content-Type')
    return request
  })

  client.interceptors.response.use(({ config, status, data }) => {
    if (!scope.isCurrent(config)) throw replyOfEarlierSignIn()
    if (!config.connectivityProbe) announceConnectivity(API_CONNECTIVITY_SUCCESS_EVENT, { status })
    return data
  }, onFailure)

  async function onFailure(failure: unknown) {
    if (!(failure instanceof AxiosError) || !failure.config) throw failure
    const { config, response } = failure
    if (!scope.isCurrent(config)) throw replyOfEarlierSignIn()
    if (!config.connectivityProbe) announce(failure)

    const renewable = !config._retry && !config.skipAuthRefresh && !config.url?.includes('/auth/refresh')
    if (response?.status === 401 && renewable && readBearerToken(config))
      return renewal.renewAndRepeat(config)

    if (isTokenRefusal(failure) && BACKGROUND_LOCATION.test(config.url ?? '')) {
      await stopBackgroundLocationOnAuthExpiry(`background_endpoint_${response?.status}`, {
        expectedAuthToken: readBearerToken(config),
        isCurrent: () => scope.isCurrent(config),
      })
    }
    logFailure(failure)
    throw Object.assign(failure, { userMessage: userMessageFor(failure) })
  }

  function sendUnder(token: string | null) {
    scope.rotateToken(token)
    const { common } = client.defaults.headers
    if (scope.token) common.Authorization = `Bearer ${scope.token}`
    else delete common.Authorization
  }

  /** The access token from now on; with `replaceSession` it is the token of another sign-in, or of none. */
  function setToken(token: string | null, { replaceSession = false } = {}) {
    claimAuthToken(token)
    if (replaceSession) {
      scope.endSession()
      renewal.forget()
    }
    sendUnder(token)
  }

  const stored = claimStoredToken()
  if (stored === undefined) logger.warn('Could not access localStorage:')
  sendUnder(stored ?? null)

  return {
    client: client as unknown as ApiClient,
    setToken,
    takeFailedQueueForRevision: renewal.takeFailedQueueForRevision,
  }
}

/** Tells the page that the service has answered, or that it could not be reached. */
function announce(failure: AxiosError) {
  const { response, code = 'ERR_NETWORK', config } = failure
  if (isUnanswered(failure)) {
    const method = config?.method?.toUpperCase() ?? 'UNKNOWN'
    announceConnectivity(API_CONNECTIVITY_FAILURE_EVENT, { code, method })
  } else if (response) announceConnectivity(API_CONNECTIVITY_SUCCESS_EVENT, { status: response.status })
}

export const { client, setToken, takeFailedQueueForRevision } = createApiClient()
