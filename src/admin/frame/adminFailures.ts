import { interfaceLocale } from '@/lib/texts'
import { asRecord } from '@/lib/unknown'
import { isNetworkError, statusOf } from '@/server/api/requestErrors'
import { apiErrorMessage, createHttpError } from '@/shell/errorTexts/apiErrorMessage'
import { failureText } from '@/shell/errorTexts/failureText'
import { useToast } from '@/shell/toasts/useToast'

type Usual = 'invalidResponse' | 'forbidden' | 'rateLimited' | 'server' | 'network' | 'generic'

/**
 * For screens that have a text of their own for each kind of failure: gives its key. `own` names further ones by the
 * status that they stand for.
 */
export const defineErrorKeys =
  <Own extends string = never>(own: Record<number, Own> = {}) =>
  (failure: unknown): `error.${Own | Usual}` => {
    const status = statusOf(failure)
    if (own[status]) return `error.${own[status]}`
    if (status === 403) return 'error.forbidden'
    if (status === 429) return 'error.rateLimited'
    if (status >= 500) return 'error.server'
    if (isNetworkError(failure)) return 'error.network'
    return status >= 300 ? 'error.generic' : 'error.invalidResponse'
  }

/** Why something has failed, in the words of the service. They are Russian, and useless in an English interface. */
export function adminFailureText(failure: unknown, fallback: string): string {
  const text = failureText(failure, fallback)
  if (interfaceLocale.value !== 'en' || !/[а-яё]/i.test(text)) return text
  return statusOf(failure) === 429 ? failureTextByStatus(failure, fallback) : fallback
}

/** Why something was refused, in words of ours: those of the service are left out. */
export const failureTextByStatus = (failure: unknown, fallback: string): string =>
  failureText(statusOf(failure) ? createHttpError(statusOf(failure)) : failure, fallback)

/** A dialog that closes because somebody has lost the right to it must not look like one that has done its work. */
export const tellForbidden = () => useToast().answer('error', apiErrorMessage(createHttpError(403)))

/** The code by which articles and their channels are refused, or that of a failure of our own; empty without one. */
export function errorCodeOf(failure: unknown): string {
  const { response, code } = asRecord(failure)
  const { error } = asRecord(asRecord(response).data)
  return [error, code].filter(known => typeof known === 'string').find(Boolean) ?? ''
}

/** No refusal: the reply was lost or made no sense, or the service broke down over it. It may have been done or not. */
export const isUnclear = (failure: unknown): boolean => !statusOf(failure) || statusOf(failure) >= 500
