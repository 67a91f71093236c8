import * as v from 'valibot'
import { defineContract, object, time, trimmedText, uuid, wholeNumber } from '@/lib/defineContract'
import { COMPLAINT_REASONS } from '@/requests/helping/complaintReasons'
import { fitsPage, name, positiveInteger, rowsWithUniqueIds } from '../../frame/listReplies'

export const REPORT_REASONS = [...COMPLAINT_REASONS, 'inappropriate'] as const
export const REPORT_STATUSES = ['pending', 'resolved', 'dismissed'] as const
export const REPORT_FILTERS = [...REPORT_STATUSES, 'all'] as const
/** What a moderator can decide. */
export type ReportDecision = 'ban' | 'warn' | 'dismiss'

const id = v.pipe(uuid, v.regex(/^.{14}[1-5]/))

/** What somebody complains about another person. */
const UserReport = v.pipe(
  object({
    id: positiveInteger,
    reporter_id: id,
    reported_user_id: id,
    reason: v.picklist(REPORT_REASONS),
    comment: trimmedText,
    help_request_id: v.nullish(id, null),
    status: v.picklist(REPORT_STATUSES),
    admin_note: trimmedText,
    resolved_at: v.nullish(time, null),
    created_at: time,
    updated_at: time,
    reporter_name: name,
    reported_name: name,
    /** How many complaints there are about this person. */
    reported_user_report_count: wholeNumber,
  }),
  v.check(({ status, resolved_at }) => (status === 'pending') === (resolved_at === null)),
)
export type UserReport = v.InferOutput<typeof UserReport>

const Pagination = v.pipe(
  object({
    page: positiveInteger,
    limit: positiveInteger,
    total: wholeNumber,
    totalPages: wholeNumber,
    hasNext: v.boolean(),
    hasPrevious: v.boolean(),
  }),
  v.check(
    ({ page, limit, total, totalPages, hasNext, hasPrevious }) =>
      totalPages === Math.ceil(total / limit) &&
      hasNext === page < totalPages &&
      hasPrevious === (page > 1 && totalPages > 0),
  ),
)

const List = defineContract(
  'ADMIN_REPORTS_INVALID',
  v.pipe(
    object({ success: v.literal(true), data: rowsWithUniqueIds(UserReport), pagination: Pagination }),
    v.check(({ data, pagination }) => fitsPage(data, pagination)),
  ),
)
export function parseUserReportPage(reply: unknown) {
  const { data: rows, pagination } = List.read(reply)
  const { page, total, totalPages: pages } = pagination
  return { rows, page, pages, total }
}

/** What has come of a decision; a reply about anything else than what was decided is none. */
export function parseModerationAcknowledgement(reply: unknown, report: UserReport, action: ReportDecision) {
  const status = action === 'dismiss' ? 'dismissed' : 'resolved'
  const data = object({
    id: v.literal(report.id),
    action: v.literal(action),
    status: v.literal(status),
    reported_user_id: v.pipe(uuid, v.literal(report.reported_user_id)),
    resolved_at: time,
  })
  const Acknowledgement = object({ success: v.literal(true), data })
  const { resolved_at } = defineContract('ADMIN_REPORT_DECISION_INVALID', Acknowledgement).read(reply).data
  return { status, resolved_at } as const
}
