import type { LocationQuery } from 'vue-router'
import { accepted, replyAndNestedData } from '@/server/api/replies'
import { statusOf } from '@/server/api/requestErrors'

const OUTCOMES = ['success', 'already', 'error'] as const
export type EmailOutcome = (typeof OUTCOMES)[number]

/** What a letter's link brings: a token to be checked, or how the service has ended that already. */
export const readEmailLink = ({ token, kind, status }: LocationQuery) => ({
  token: typeof token === 'string' ? token : '',
  isChange: kind === 'email-change',
  outcome: OUTCOMES.find(outcome => outcome === status),
})

/** How the service has answered the token; fails when it says no. */
export function readVerificationOutcome(reply: unknown): EmailOutcome {
  const records = replyAndNestedData(accepted(reply))
  if (records.some(({ status }) => status === 'already_verified')) return 'already'
  return records.some(({ success }) => success === true) ? 'success' : 'error'
}

/** Whether the error says nothing about the link: no answer, too many requests, or a fault of the service. */
export function isTemporaryError(error: unknown): boolean {
  const status = statusOf(error)
  return !status || status === 429 || status >= 500
}
