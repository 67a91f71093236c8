import * as v from 'valibot'
import { REPORT_REASONS, type REPORT_STATUSES } from '../../../src/admin/people/reports/reportReplies'
import { ago, days, hours, idOf, type PersonKey } from '../../demo'
import type { State } from '../../state'

export const Grievance = v.object({
  reported_user_id: v.string(),
  reason: v.picklist(REPORT_REASONS),
  comment: v.nullish(v.string(), null),
  help_request_id: v.nullish(v.string(), null),
})

/** What somebody complains about another person, and what came of it. */
export interface Complaint extends v.InferOutput<typeof Grievance> {
  id: number
  reporter_id: string
  status: (typeof REPORT_STATUSES)[number]
  admin_note: string | null
  resolved_at: string | null
  created_at: string
  updated_at: string
}

export function addComplaint(
  state: State,
  reporter_id: string,
  grievance: v.InferOutput<typeof Grievance>,
  created_at = new Date().toISOString(),
): Complaint {
  const complaint: Complaint = {
    id: state.reports.size + 1,
    reporter_id,
    ...grievance,
    status: 'pending',
    admin_note: null,
    resolved_at: null,
    created_at,
    updated_at: created_at,
  }
  state.reports.set(String(complaint.id), complaint)
  return complaint
}

/** Ends a complaint; whatever follows for the person it is about is another matter. */
export function decide(
  complaint: Complaint,
  status: 'resolved' | 'dismissed',
  admin_note: string | null,
  resolved_at = new Date().toISOString(),
) {
  Object.assign(complaint, { status, admin_note, resolved_at, updated_at: resolved_at })
}

/** Pavel has more of them than others; `requestId` names the finished request of Anna and Igor. */
export function plantComplaints(state: State, requestId: string) {
  type About = Partial<v.InferOutput<typeof Grievance>> & Pick<Complaint, 'reason'>
  function complain(from: PersonKey, about: PersonKey, minutesAgo: number, grievance: About) {
    const whole = { comment: null, help_request_id: null, ...grievance, reported_user_id: idOf(about) }
    return addComplaint(state, idOf(from), whole, ago(minutesAgo))
  }

  const rude = complain('igor', 'pavel', 30 * days, {
    reason: 'rude_behavior',
    comment: 'Накричал по телефону, когда я сказал, что застрял в пробке.',
  })
  decide(rude, 'resolved', 'Павел предупреждён.', ago(29 * days))
  const fraud = complain('dmitry', 'pavel', 12 * days, { reason: 'fraud', comment: 'Не перевёл деньги.' })
  decide(fraud, 'dismissed', 'Перевод дошёл на следующий день.', ago(11 * days))
  const other = complain('igor', 'anna', 2 * days, {
    reason: 'other',
    comment: 'Случайно нажал, претензий нет.',
    help_request_id: requestId,
  })
  decide(other, 'dismissed', 'Отправлено по ошибке.', ago(1 * days))
  complain('sergey', 'dmitry', 20 * hours, { reason: 'fake_rating' })
  complain('olga', 'pavel', 5 * hours, {
    reason: 'no_show',
    comment: 'Обещал приехать через полчаса, я прождала два часа на морозе. На звонки не отвечал.',
  })
  complain('anna', 'pavel', 1 * hours, {
    reason: 'rude_behavior',
    comment: 'Пишет гадости в общем чате.',
  })
}
