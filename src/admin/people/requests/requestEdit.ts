import * as v from 'valibot'
import { defineContract, numeric, object } from '@/lib/defineContract'
import { isOver, PROBLEM_TYPES, REQUEST_STATUSES } from '@/requests/helpRequest'
import { normalizeAmount } from '@/requests/requestPricing'
import { isSame } from '../../frame/isSame'
import { AdminHelpRequest } from '../adminHelpRequest'

/** What operators can change of a request. An empty amount is a text. */
export type RequestForm = Pick<AdminHelpRequest, 'problem_type' | 'status'> & {
  description: string
  amount: number | string
}

export const formOf = ({ problem_type, description, amount, status }: AdminHelpRequest): RequestForm => ({
  problem_type,
  description: description ?? '',
  amount,
  status,
})

/** A request can only be called off, as long as it isn't over. */
export const allowedStatuses = (request: AdminHelpRequest): AdminHelpRequest['status'][] =>
  isOver(request) ? [request.status] : [request.status, 'cancelled']

const Edit = defineContract(
  'ADMIN_REQUEST_EDIT_INVALID',
  v.partial(
    v.object({
      problem_type: v.picklist(PROBLEM_TYPES),
      description: v.pipe(v.string(), v.minLength(10), v.maxLength(500)),
      amount: v.pipe(
        numeric,
        v.minValue(100),
        v.maxValue(100_000),
        v.check(amount => normalizeAmount(amount) !== null),
      ),
      status: v.picklist(REQUEST_STATUSES),
    }),
  ),
)
export type RequestEdit = ReturnType<typeof Edit.read>

/** Only what has changed, ready to be sent. What can't be sent is a failure with the name of its field. */
export function parseAdminRequestEdit(request: AdminHelpRequest, form: RequestForm): RequestEdit {
  const before = formOf(request)
  const now = { ...form, description: form.description.trim() }
  const names = Object.keys(before) as (keyof RequestForm)[]
  return Edit.read(
    Object.fromEntries(names.filter(name => now[name] !== before[name]).map(name => [name, now[name]])),
  )
}

/** What the service has made of a request: the same one, changed as it was asked for. */
export function parseSavedRequest(reply: unknown, before: AdminHelpRequest, edit: RequestEdit) {
  const isMeant = (now: AdminHelpRequest) => now.id === before.id && isSame({ ...now, ...edit }, now)
  const Saved = object({ request: v.pipe(AdminHelpRequest, v.check(isMeant)) })
  const { request } = defineContract('ADMIN_REQUEST_SAVED_INVALID', Saved).read(reply)
  return { ...request, user: request.user ?? before.user }
}

export const assertRequestDeleted = (reply: unknown, { id }: AdminHelpRequest) =>
  defineContract(
    'ADMIN_REQUEST_DELETED_INVALID',
    object({ requestId: v.pipe(v.string(), v.toLowerCase(), v.literal(id)) }),
  ).read(reply)
