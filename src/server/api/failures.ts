import type { AxiosError } from 'axios'
import t from '../failureTexts'
import { logger } from '../logger'
import { isCanceledRequestError, isExpectedAuthStatus, isNetworkError } from './requestErrors'

const KNOWN = ['400', '401', '403', '404', '409', '413', '429', '500', '502', '503'] as const

/** What to tell the person: the service's own words, if it has any. */
export function userMessageFor({ response, request }: AxiosError): string {
  if (response) {
    const { message, error } = (response.data ?? {}) as { message?: unknown; error?: unknown }
    const said = [message, error].find((text): text is string => typeof text === 'string' && text !== '')
    const { status } = response
    const known = KNOWN.find(text => text === String(status))
    return said ?? (known ? t(`status.${known}`) : t('status', { status }))
  }
  return t(request ? 'network' : 'notSent')
}

/** Tells the developers, unless nobody has to look into it. */
export function logFailure(failure: AxiosError) {
  if (isCanceledRequestError(failure) || failure.config?.connectivityProbe || isEverydayRefusal(failure))
    return
  logger.error('API request failed', describeFailure(failure))
}

const pathOf = ({ config }: AxiosError) => config?.url?.split('?')[0] ?? ''

/**
 * A wrong password, an expired sign-in, word that was on its way when the other person ended the call, a look into a
 * chat with somebody who has blocked the person, or after a payment that nobody has made yet.
 */
function isEverydayRefusal(failure: AxiosError): boolean {
  const path = pathOf(failure)
  const status = failure.response?.status
  if (path.endsWith('auth/refresh')) return status === 401
  if (/calls\/[^/]+\/(sdp|ice-candidate)$/.test(path)) return status === 409
  if (/chats\/[^/]+\/visit$/.test(path)) return status === 403
  if (/payments\/help-request\/[^/]+$/.test(path)) return status === 404
  // Of a locked administrator, and of one whose second factor is still to come.
  if (path.endsWith('admin/login') && (status === 423 || status === 428)) return true
  return isExpectedAuthStatus(status) && /(auth\/login|auth\/forgot-password|admin\/login)$/.test(path)
}

const CODES =
  'ERR_NETWORK ECONNABORTED ETIMEDOUT ERR_BAD_RESPONSE ERR_BAD_REQUEST ERR_CANCELED ERR_AUTH_SESSION_STALE'
const METHODS = 'GET HEAD POST PUT PATCH DELETE OPTIONS'
const OPERATIONS =
  'auth users profile chats messages calls notifications help-requests requests friends articles admin ' +
  'location locations map fuel-stations assistant payments health'

const known = (words: string, word: string | undefined, otherwise: string) =>
  word && words.split(' ').includes(word) ? word : otherwise

const milliseconds = (value: number | undefined) =>
  value !== undefined && Number.isFinite(value) && value >= 0 ? Math.min(Math.round(value), 300_000) : null

/** What may be told of a failed request: no address, id, query or content, because it reaches the error log. */
function describeFailure(failure: AxiosError) {
  const { config, response, code } = failure
  const [operation] = pathOf(failure)
    .replace(/^\/?(api\/v1\/)?/, '')
    .split('/')
  return {
    status: response && response.status >= 100 && response.status <= 599 ? response.status : null,
    code: known(CODES, code?.toUpperCase(), 'UNKNOWN'),
    method: known(METHODS, config?.method?.toUpperCase(), 'UNKNOWN'),
    transportFailure: isNetworkError(failure),
    operation: known(OPERATIONS, operation, 'other'),
    attemptElapsedMs: milliseconds(config?.startedAt && performance.now() - config.startedAt),
    timeoutMs: milliseconds(config?.timeout),
  }
}
