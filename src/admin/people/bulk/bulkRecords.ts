import * as v from 'valibot'
import { anyId, count, defineContract, lenient, lenientList, object, trimmedText } from '@/lib/defineContract'
import { adminRequest, type AdminRequestOptions } from '../../frame/adminRequest'
import { truncateUserText } from '../../frame/inShort'
import { listQuery, name, positiveInteger } from '../../frame/listReplies'
import { problemName, statusName } from '../requestNames'
import t from './bulkTexts'

/*
 * People and requests in the one form in which many of them are changed. However odd a record is, it is shown: what the
 * other lists refuse can be taken away here.
 */

const text = v.fallback(trimmedText, null)
const BulkUser = object({
  id: anyId,
  full_name: text,
  email: text,
  phone: text,
  is_active: v.pipe(v.optional(v.unknown()), v.transform(Boolean)),
})
const BulkRequest = object({
  id: anyId,
  description: text,
  problem_type: v.fallback(v.string(), ''),
  status: v.fallback(v.string(), ''),
  amount: v.optional(v.unknown()),
  /** Who needs help. */
  user: lenient(object({ full_name: name })),
})
type BulkRequest = v.InferOutput<typeof BulkRequest>
export type BulkRecord = v.InferOutput<typeof BulkUser> | BulkRequest

const INVALID = 'ADMIN_BULK_LIST_INVALID'
const pagination = object({ total: count, page: v.pipe(count, positiveInteger), pages: count })
const lists = {
  users: defineContract(INVALID, object({ users: lenientList(BulkUser), pagination })),
  requests: defineContract(INVALID, object({ requests: lenientList(BulkRequest), pagination })),
}
export type BulkKind = keyof typeof lists

export async function fetchRecordPage(
  kind: BulkKind,
  wanted: { page: number; search?: string },
  how?: AdminRequestOptions,
) {
  const reply = lists[kind].read(await adminRequest(`/admin/${kind}?${listQuery(wanted)}`, how))
  const rows: BulkRecord[] = 'users' in reply ? reply.users : reply.requests
  return { rows, ...reply.pagination }
}

/** Browsers send only a few at a time, and the last one waits for all others. */
const SEARCH_S = 90

/** What the service's lists say of records by now, null where one has gone from them. Most still stand on their page. */
export async function fetchCurrentRecords(kind: BulkKind, ids: string[], page: number, signal?: AbortSignal) {
  const { rows: here } = await fetchRecordPage(kind, { page }, { signal })
  async function find(id: string): Promise<BulkRecord | null> {
    const isMeant = (record: BulkRecord) => record.id === id
    const found = here.find(isMeant)
    if (found) return found
    const { rows } = await fetchRecordPage(kind, { page: 1, search: id }, { signal, seconds: SEARCH_S })
    return rows.find(isMeant) ?? null
  }
  return new Map(await Promise.all(ids.map(async id => [id, await find(id)] as const)))
}

export const isRequest = (record: BulkRecord): record is BulkRequest => 'problem_type' in record

export function titleOf(record: BulkRecord): string {
  if (!isRequest(record)) return truncateUserText(record.full_name ?? '') || t('table.unnamed')
  const text = record.description ?? t('table.noDescription')
  return text.replace(/^(.{69}).{4,}$/su, '$1…')
}
export const detailOf = (record: BulkRecord): string =>
  isRequest(record)
    ? problemName(record.problem_type)
    : truncateUserText(record.email ?? '') || t('common.unavailable')
/** Tells apart those with the same title. */
export const subtitleOf = (record: BulkRecord): string =>
  isRequest(record) && record.user?.full_name
    ? `${record.user.full_name} · ${detailOf(record)}`
    : detailOf(record)
export const recordStatusName = (record: BulkRecord): string =>
  isRequest(record)
    ? statusName(record.status)
    : t(record.is_active ? 'userStatus.active' : 'userStatus.blocked')

export const recordCheckboxLabel = (record: BulkRecord): string =>
  isRequest(record)
    ? t('selection.request', { description: titleOf(record) })
    : t('selection.user', { name: truncateUserText(record.full_name ?? record.email ?? record.id) })

/** What operators see of a record when they choose it. */
export const shownTextsOf = (record: BulkRecord) => [
  titleOf(record),
  detailOf(record),
  recordStatusName(record),
]
