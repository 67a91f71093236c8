import { formatShortRelativeTime } from '@/chat/lists/shortRelativeTime'
import { dateWithYearIfNeeded } from '@/lib/formatDate'
import { sortNewestFirst, type HelpRequest } from '@/requests/helpRequest'
import { getProblemTypeName, isProblemType } from '@/shell/problemNames'
import t from './activityTexts'

const SHOWN = 5
const MINUTE = 60_000
const WEEK = 7 * 24 * 60 * MINUTE

export const newestRequests = (requests: readonly HelpRequest[]) => sortNewestFirst(requests).slice(0, SHOWN)

export function nameRequest({ id, problem_type }: HelpRequest) {
  if (!problem_type) return t('request')
  return isProblemType(problem_type)
    ? getProblemTypeName(problem_type)
    : t('requestNumber', { id: id.slice(0, 8) })
}

/** How long ago something was; after a week the day, with its year unless that is this one. */
export function formatTimeAgo(at: string | undefined | null, now: number) {
  const time = Date.parse(at ?? '')
  const age = now - time
  if (age >= WEEK) return dateWithYearIfNeeded(time, 'short', now)
  const duration = formatShortRelativeTime(time, now)
  return age >= MINUTE ? t('timeAgo', { duration }) : duration
}
