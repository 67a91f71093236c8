import type { AdminRequestOptions } from '../../frame/adminRequest'
import { fetchRequests, type AdminHelpRequest } from '../adminHelpRequest'
import { fetchUsers, type AdminUser } from '../adminUser'
import { shortName } from '../../frame/inShort'
import { problemName, statusName } from '../requestNames'
import t from './bulkTexts'

/* People and requests in the one form in which many of them are changed. */

export type BulkRecord = AdminUser | AdminHelpRequest
export type BulkKind = 'users' | 'requests'

const fetch = { users: fetchUsers, requests: fetchRequests }

export const readPage = (
  kind: BulkKind,
  wanted: { page: number; search?: string },
  how?: AdminRequestOptions,
): Promise<{ rows: BulkRecord[]; page: number; pages: number; total: number }> => fetch[kind](wanted, how)

/** Browsers send only a few at a time, and the last one waits for all others. */
const SEARCH_S = 90

/** What the service's lists say of records by now, null where one has gone from them. Most still stand on their page. */
export async function readNow(kind: BulkKind, ids: string[], page: number, signal?: AbortSignal) {
  const { rows: here } = await readPage(kind, { page }, { signal })
  async function find(id: string): Promise<BulkRecord | null> {
    const isMeant = (record: BulkRecord) => record.id === id
    const found = here.find(isMeant)
    if (found) return found
    const { rows } = await readPage(kind, { page: 1, search: id }, { signal, seconds: SEARCH_S })
    return rows.find(isMeant) ?? null
  }
  return new Map(await Promise.all(ids.map(async id => [id, await find(id)] as const)))
}

export const isRequest = (record: BulkRecord): record is AdminHelpRequest => 'problem_type' in record

export function titleOf(record: BulkRecord): string {
  if (!isRequest(record)) return shortName(record.full_name ?? '') || t('table.unnamed')
  const text = record.description ?? t('table.noDescription')
  return text.replace(/^(.{69}).{4,}$/su, '$1…')
}
export const detailOf = (record: BulkRecord): string =>
  isRequest(record)
    ? problemName(record.problem_type)
    : shortName(record.email ?? '') || t('common.unavailable')
/** Tells apart those with the same title. */
export const whoseOf = (record: BulkRecord): string =>
  isRequest(record) && record.user?.full_name
    ? `${record.user.full_name} · ${detailOf(record)}`
    : detailOf(record)
export const stateOf = (record: BulkRecord): string =>
  isRequest(record)
    ? statusName(record.status)
    : t(record.is_active ? 'userStatus.active' : 'userStatus.blocked')

export const selectionLabel = (record: BulkRecord): string =>
  isRequest(record)
    ? t('selection.request', { description: titleOf(record) })
    : t('selection.user', { name: shortName(record.full_name ?? record.email ?? record.id) })

/** What operators see of a record when they choose it. */
export const shownOf = (record: BulkRecord) => [titleOf(record), detailOf(record), stateOf(record)]
