import * as v from 'valibot'
import { REPORT_FILTERS } from '../../../src/admin/people/reports/reportReplies'
import { setAccess } from '../../accounts/accounts'
import { allow, find } from '../../refusal'
import { newestFirst } from '../../requests/records'
import type { Service } from '../../service'
import { decide, type Complaint } from './complaints'
import { pageFields, pageOf } from './records'

const List = v.object({
  ...pageFields,
  status: v.optional(v.picklist(REPORT_FILTERS), 'pending'),
})
const words = v.pipe(v.string(), v.trim(), v.maxLength(1000, 'Комментарий длиннее 1000 символов'))
const Decision = v.variant('action', [
  v.object({ action: v.literal('dismiss'), note: v.nullish(words, null) }),
  v.object({
    action: v.picklist(['ban', 'warn']),
    note: v.pipe(words, v.minLength(5, 'Укажите основание: не меньше 5 символов')),
  }),
])

/** What people complain about each other, and what operators decide. */
export function adminReports(service: Service) {
  const { admin, state, notify } = service
  const operators = admin('user_management')

  function reportRecord(complaint: Complaint) {
    const { reporter_id, reported_user_id } = complaint
    const about = [...state.reports.values()].filter(other => other.reported_user_id === reported_user_id)
    return {
      ...complaint,
      reporter_name: find(state.users, reporter_id).full_name,
      reported_name: find(state.users, reported_user_id).full_name,
      reported_user_report_count: about.length,
    }
  }

  operators('GET', '/reports/admin', List, ({ input }) => {
    const { status } = input
    const wanted = [...state.reports.values()].filter(
      complaint => status === 'all' || complaint.status === status,
    )
    const { rows, pagination } = pageOf(newestFirst(wanted), input)
    const { pages: totalPages, ...place } = pagination
    const neighbours = {
      hasNext: place.page < totalPages,
      hasPrevious: place.page > 1 && totalPages > 0,
    }
    return { data: rows.map(reportRecord), pagination: { ...place, totalPages, ...neighbours } }
  })

  operators('PUT', '/reports/admin/:id', Decision, ({ params, input }) => {
    const complaint = find(state.reports, params.id)
    allow({ who: true, repeated: complaint.status !== 'pending' })
    const { action, note } = input
    const { id, reporter_id, reported_user_id, help_request_id } = complaint

    const status = action === 'dismiss' ? 'dismissed' : 'resolved'
    decide(complaint, status, note || null)
    if (action === 'ban') setAccess(service, find(state.users, reported_user_id), false)
    if (action === 'warn') {
      notify(reported_user_id, 'moderation_warning', { text: note, params: { note: true } })
    }
    notify(reporter_id, `complaint_${status}`, { data: help_request_id ? { help_request_id } : {} })
    return { data: { id, action, status, reported_user_id, resolved_at: complaint.resolved_at } }
  })
}
