import * as v from 'valibot'
import { KINDS, STATUSES } from '../../src/admin/system/workJournal/journalPage'
import { rows, rowsUpTo } from '../fields'
import type { Service } from '../service'

const List = v.object({
  /** Joined by commas. */
  status: v.pipe(
    v.string(),
    v.transform(text => text.split(',')),
    v.array(v.picklist(STATUSES)),
  ),
  limit: v.optional(rowsUpTo(200), '25'),
  offset: v.optional(rows, '0'),
  kind: v.optional(v.picklist(KINDS)),
})

/** What was found out about cases, and what the owner has decided. */
export function adminWorkJournal({ admin, state }: Service) {
  admin('logs_access')('GET', '/admin/work-journal', List, ({ input }) => {
    const { status, kind, limit, offset } = input
    const all = [...state.workJournal.values()]
    const awaitingOwner = all.filter(entry => entry.status === 'awaiting_owner').length
    const open = all.filter(entry => entry.status === 'open').length
    const wanted = all
      .filter(entry => status.includes(entry.status) && (!kind || entry.kind === kind))
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
    const entries = wanted.slice(offset, offset + limit)
    const total = wanted.length
    return {
      schemaVersion: 1,
      entries,
      open: { total: open + awaitingOwner, awaitingOwner },
      pagination: { limit, offset, total, hasMore: offset + entries.length < total },
      generatedAt: new Date().toISOString(),
    }
  })
}
