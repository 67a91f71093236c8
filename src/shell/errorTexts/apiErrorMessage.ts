import { defineTexts } from '@/lib/texts'
import { asRecord } from '@/lib/unknown'
import { tooLargeTranslations } from '@/server/failureTexts'
import { asFailure, isText } from './failure'

const t = defineTexts('apiError', {
  generic: ['Не удалось выполнить действие', 'This action could not be completed'],
  badRequest: ['Действие сейчас невозможно', 'This isn’t possible right now'],
  sessionExpired: ['Сессия истекла, войдите снова', 'Your session has expired. Please sign in again'],
  forbidden: ['Недостаточно прав для этого действия', 'You don’t have permission to do this'],
  notFound: ['Запись уже обработана или удалена', 'This entry has already been dealt with or deleted'],
  conflict: ['Это действие уже выполнено', 'This has already been done'],
  tooLarge: tooLargeTranslations,
  rateLimited: ['Слишком много запросов, попробуйте позже', 'Too many attempts. Please try again later'],
  serverUnavailable: [
    'Сервер временно недоступен, попробуйте позже',
    'The server is unavailable at the moment. Please try again later',
  ],
  network: [
    'Нет связи с сервером. Проверьте интернет',
    'The server can’t be reached. Check your internet connection',
  ],
})

const BY_STATUS: Record<number, Parameters<typeof t>[0]> = {
  400: 'badRequest',
  401: 'sessionExpired',
  403: 'forbidden',
  404: 'notFound',
  409: 'conflict',
  413: 'tooLarge',
  429: 'rateLimited',
}

/** The error page of a server is nothing for people to read. */
const isMarkup = (text: string) => /<[a-z][^]*>/i.test(text)

/** What to tell the person: the service's own words where they are fit to show, else what its status means. */
export function apiErrorMessage(error: unknown, fallback?: string): string {
  const failure = asFailure(error)
  const { response } = failure
  const body = asRecord(response?.data ?? failure.payload)
  const said = [body.message, body.error].filter(isText).find(text => !isMarkup(text))
  if (said) return said.trim().slice(0, 200)

  const status = Number(response?.status ?? failure.status) || 0
  if (status >= 500) return t('serverUnavailable')
  const meaning = BY_STATUS[status]
  if (meaning) return t(meaning)
  if (!response && !status) return t('network')
  return isText(fallback) ? fallback : t('generic')
}

/** Makes a refusal into a failure, for screens that look at the reply themselves. */
export function createHttpError(status: unknown, body?: unknown) {
  const known = Number(status) || 0
  return Object.assign(new Error(known ? `HTTP ${known}` : 'HTTP error'), {
    response: { status: known, data: asRecord(body) },
  })
}
