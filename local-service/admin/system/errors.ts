import * as v from 'valibot'
import { ERROR_LEVELS } from '../../../src/admin/system/errors/errorReplies'
import { hours, ago } from '../../demo'
import { rows, rowsUpTo } from '../../fields'
import { alreadyDone, notFound } from '../../refusal'
import type { Service } from '../../service'
import { ErrorReport, recordError, resolveError } from './errorLog'

const List = v.object({
  limit: rowsUpTo(100),
  offset: v.pipe(rows, v.maxValue(1_000_000)),
  orderBy: v.literal('last_occurred'),
  order: v.literal('DESC'),
  level: v.optional(v.picklist(ERROR_LEVELS)),
  source: v.optional(v.string()),
  resolved: v.optional(v.picklist(['true', 'false'])),
})
const Note = v.object({ note: v.pipe(v.string(), v.trim(), v.maxLength(500)) })

/** The errors that people have met: anybody reports them, operators read them and mark what is mended. */
export function adminErrors({ open, admin, state, print }: Service) {
  const readers = admin('logs_access')
  const snapshot = () => ({ generatedAt: new Date().toISOString(), schemaVersion: 1 })

  open('POST', '/admin/errors/log', ErrorReport, ({ input }) => {
    const { message, stack } = recordError(state, input)
    print(`Error report: ${stack ?? message}`)
  })

  readers('GET', '/admin/errors', List, ({ input }) => {
    const { limit, offset, level, source, resolved } = input
    const found = [...state.errorRecords.values()]
      .filter(
        record =>
          (!level || record.level === level) &&
          (!source || record.source === source) &&
          (!resolved || String(record.resolved) === resolved),
      )
      .reverse() // what has come in the same millisecond
      .sort((one, other) => Date.parse(other.lastOccurred) - Date.parse(one.lastOccurred))
    const errors = found.slice(offset, offset + limit)
    const hasMore = offset + errors.length < found.length
    return { ...snapshot(), errors, total: found.length, limit, offset, hasMore }
  })

  readers('GET', '/admin/errors/stats', () => {
    const all = [...state.errorRecords.values()]
    const resolved = all.filter(record => record.resolved).length
    const recent24Hours = all.filter(({ lastOccurred }) => lastOccurred > ago(24 * hours)).length
    return {
      stats: { ...snapshot(), total: all.length, unresolved: all.length - resolved, resolved, recent24Hours },
    }
  })

  readers('POST', '/admin/errors/:id/resolve', Note, ({ admin, params, input }) => {
    const record = [...state.errorRecords.values()].find(({ id }) => String(id) === params.id)
    if (!record) throw notFound()
    if (record.resolved) throw alreadyDone()
    resolveError(record, Number(admin.id), input.note)
    const { id, resolved, resolvedAt, resolvedBy } = record
    return { resolution: { id, resolved, resolvedAt, resolvedBy } }
  })
}
