import type { AxiosError } from 'axios'
import { logger } from '../logger'
import { isCanceledRequestError, isExpectedAuthStatus, isNetworkError } from './requestErrors'

const BY_STATUS: Record<number, string> = {
  400: 'Некорректный запрос. Проверьте введенные данные',
  401: 'Неверные учетные данные. Проверьте email/телефон и пароль',
  403: 'Доступ запрещен. У вас нет прав для выполнения этого действия',
  404: 'Запрошенный ресурс не найден',
  409: 'Конфликт данных. Возможно, такая запись уже существует',
  429: 'Слишком много запросов. Пожалуйста, подождите немного',
  500: 'Внутренняя ошибка сервера. Попробуйте позже',
  502: 'Сервер временно недоступен. Попробуйте позже',
  503: 'Сервис временно недоступен. Ведутся технические работы',
}

/** What to tell the person: the service's own words, if it has any. */
export function userMessageFor({ response, request }: AxiosError): string {
  if (response) {
    const { message, error } = (response.data ?? {}) as { message?: unknown; error?: unknown }
    const said = [message, error].find((text): text is string => typeof text === 'string' && text !== '')
    const { status } = response
    return said ?? BY_STATUS[status] ?? `Ошибка ${status}. Пожалуйста, попробуйте позже`
  }
  return request ? 'Нет связи с сервером. Проверьте подключение к интернету' : 'Ошибка при отправке запроса'
}

/** Tells the developers, unless nobody has to look into it. */
export function logFailure(failure: AxiosError) {
  if (isCanceledRequestError(failure) || failure.config?.connectivityProbe || isEverydayRefusal(failure))
    return
  logger.error('API request failed', describeFailure(failure))
}

const pathOf = ({ config }: AxiosError) => config?.url?.split('?')[0] ?? ''

/** A wrong password or an expired sign-in. */
function isEverydayRefusal(failure: AxiosError): boolean {
  const path = pathOf(failure)
  const status = failure.response?.status
  if (path.endsWith('auth/refresh')) return status === 401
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
