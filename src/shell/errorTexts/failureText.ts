import { isNetworkError, statusOf } from '@/server/api/requestErrors'
import { apiErrorMessage } from './apiErrorMessage'

/** For uploads whose own text says no more than that they have failed: a file that is too large will do so again. */
export const uploadFailureText = (failure: unknown, text: string): string =>
  statusOf(failure) === 413 ? apiErrorMessage(failure) : text

/** What to tell people: why the service refused or could not be reached; for a reply that makes no sense the fallback. */
export const failureText = (failure: unknown, fallback: string): string =>
  statusOf(failure) || isNetworkError(failure) ? apiErrorMessage(failure, fallback) : fallback
