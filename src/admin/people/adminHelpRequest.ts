import * as v from 'valibot'
import {
  countOrZero,
  defineContract,
  eitherCaseObject,
  numeric,
  object,
  time,
  trimmedText,
  wholeNumber,
} from '@/lib/defineContract'
import { PROBLEM_TYPES, REQUEST_STATUSES } from '@/requests/helpRequest'
import { adminRequest, type AdminRequestOptions } from '../frame/adminRequest'
import {
  fitsPage,
  listQuery,
  name,
  Pagination,
  rowsWithUniqueIds,
  type ListFilters,
} from '../frame/listReplies'

const id = v.pipe(v.string(), v.trim(), v.regex(/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i), v.toLowerCase())
const between = (least: number, most: number) => v.pipe(numeric, v.minValue(least), v.maxValue(most))

/** A request for help, as operators see it. */
export const AdminHelpRequest = eitherCaseObject({
  id,
  problem_type: v.picklist(PROBLEM_TYPES),
  description: trimmedText,
  address: trimmedText,
  amount: between(100, 100_000),
  latitude: between(-90, 90),
  longitude: between(-180, 180),
  status: v.picklist(REQUEST_STATUSES),
  responses_count: countOrZero,
  created_at: time,
  /** Who needs help. */
  user: v.nullish(object({ id, full_name: name, email: name, phone: name }), null),
})
export type AdminHelpRequest = v.InferOutput<typeof AdminHelpRequest>

const Summary = v.pipe(
  object({
    total: wholeNumber,
    byStatus: v.strictObject(v.entriesFromList(REQUEST_STATUSES, v.optional(wholeNumber, 0))),
  }),
  v.check(({ total, byStatus }) => Object.values(byStatus).reduce((sum, one) => sum + one, 0) === total),
)

const List = defineContract(
  'ADMIN_REQUESTS_INVALID',
  v.pipe(
    object({ requests: rowsWithUniqueIds(AdminHelpRequest), summary: Summary, pagination: Pagination }),
    v.check(({ requests, pagination }) => fitsPage(requests, pagination)),
  ),
)
/** The summary counts all requests there are, whatever was asked for. */
export function parseAdminRequestList(reply: unknown) {
  const { requests: rows, summary, pagination } = List.read(reply)
  return { rows, summary, ...pagination }
}
export const fetchRequests = async (wanted: ListFilters, how?: AdminRequestOptions) =>
  parseAdminRequestList(await adminRequest(`/admin/requests?${listQuery(wanted)}`, how))
