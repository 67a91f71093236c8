import { refusalCode, statusOf } from '@/server/api/requestErrors'

const OF_CODE: Record<string, string> = {
  CASE_INPUT_INVALID: 'cases.error.input',
  CASE_VERSION_CONFLICT: 'cases.error.conflict',
  CASE_IDEMPOTENCY_CONFLICT: 'cases.error.conflict',
  CASE_NOT_EDITABLE: 'cases.error.conflict',
  CASE_NOT_FOUND: 'cases.error.missing',
  CASE_DRAFT_LIMIT: 'cases.error.limit',
  CASE_SESSION_STALE: 'cases.error.session',
  CASE_AUTH_REQUIRED: 'cases.error.session',
}
const OF_STATUS: Record<number, string> = { 401: 'cases.error.session', 429: 'cases.error.rate' }

/** The key of the text that says why something about a case has failed. The service's code says more than the status. */
export const caseErrorKey = (failure: unknown, fallback = 'cases.error.request'): string =>
  OF_CODE[refusalCode(failure)] ?? OF_STATUS[statusOf(failure)] ?? fallback
