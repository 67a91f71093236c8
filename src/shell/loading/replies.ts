import { asRecord } from '@/lib/unknown'
import { isNetworkError, statusOf } from '@/server/api/requestErrors'
import { apiErrorMessage, createHttpError } from '../errorTexts/apiErrorMessage'

/** A reply that says no is a failure, with the words of the service. */
export function accepted(reply: unknown) {
  const answer = asRecord(reply)
  if (answer.success === false) throw createHttpError(200, answer)
  return answer
}

/** The code by which the service tells why it has refused, in capitals; empty without one. */
export const refusalCode = (failure: unknown): string =>
  String(asRecord(asRecord(asRecord(failure).response).data).code || '')
    .trim()
    .toUpperCase()

/** For uploads whose own text says no more than that they have failed: a file that is too large will do so again. */
export const uploadFailureText = (failure: unknown, text: string): string =>
  statusOf(failure) === 413 ? apiErrorMessage(failure) : text

/** What to tell people: why the service refused or could not be reached; for a reply that makes no sense the fallback. */
export const failureText = (failure: unknown, fallback: string): string =>
  statusOf(failure) || isNetworkError(failure) ? apiErrorMessage(failure, fallback) : fallback
