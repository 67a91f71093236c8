import * as v from 'valibot'
import { LOG_CATEGORIES } from '../../../src/admin/system/logs/logCategories'
import { rows, rowsUpTo } from '../../fields'
import { notFound } from '../../refusal'
import type { Service } from '../../service'
import { cleanLog, readLog } from './serverLog'

const CATEGORIES = ['all', ...LOG_CATEGORIES] as const
/** How long lines are kept. */
export const keptDays = v.pipe(v.number(), v.integer(), v.minValue(1), v.maxValue(3650))

const Page = v.object({
  limit: v.optional(rowsUpTo(500), '50'),
  offset: v.optional(rows, '0'),
  level: v.optional(v.picklist(['ERROR', 'WARN', 'INFO', 'DEBUG', 'UNKNOWN'])),
  search: v.optional(v.pipe(v.string(), v.trim(), v.toLowerCase(), v.maxLength(200)), ''),
})
const Cleaning = v.object({ category: v.picklist(CATEGORIES), days: keptDays })

/** What the service notes of itself. */
export function adminLogs({ admin, state }: Service) {
  admin('logs_access')('GET', '/admin/logs/:category', Page, ({ params, input }) => {
    const category = CATEGORIES.find(name => name === params.category)
    if (!category) throw notFound()
    const { limit, offset, level, search } = input
    const words = search.split(/\s+/)
    const lines = readLog(state, category).filter(line => {
      if (level && line.level !== level) return false
      // Not its time, which people read on another clock.
      const text = JSON.stringify([line.message, line.data, line.category]).toLowerCase()
      return words.every(word => text.includes(word))
    })
    const total = lines.length
    return {
      logs: lines.slice(offset, offset + limit).map(({ id: _, ...line }) => line),
      pagination: {
        limit,
        offset,
        total,
        truncated: false,
        hasNext: offset + limit < total,
        hasPrevious: offset > 0,
      },
    }
  })

  admin('system_settings')('POST', '/admin/logs/cleanup', Cleaning, ({ input: { category, days } }) => ({
    cleaned: { category, days, timestamp: new Date().toISOString(), ...cleanLog(state, days, category) },
  }))
}
