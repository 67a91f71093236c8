import * as v from 'valibot'
import { codedError } from '@/lib/codedError'
import { defineContract, wholeNumber } from '@/lib/defineContract'
import { positiveInteger, rowsWithUniqueIds } from '../../frame/listReplies'
import { hideCredentials } from './hideCredentials'

/* What the service tells of the errors that people have met. */

export const ERROR_LEVELS = ['error', 'warning', 'info', 'debug'] as const
/** Those that have a name of their own; a report may name any other. */
export const ERROR_SOURCES = ['frontend', 'android', 'csp'] as const
export const PAGE_SIZE = 25
const LAST_OFFSET = 1_000_000
export const LAST_PAGE = LAST_OFFSET / PAGE_SIZE + 1

interface ErrorLogFilters {
  level: string
  source: string
  resolved: string
}

/** Asks for one page, the errors that have happened last first. */
export function buildErrorLogQuery(filters: ErrorLogFilters, limit = PAGE_SIZE, offset = 0): string {
  const { level, source, resolved } = filters
  const wanted = { limit, offset, orderBy: 'last_occurred', order: 'DESC', level, source, resolved }
  const given = Object.entries(wanted).filter(([, value]) => value !== '')
  return new URLSearchParams(given.map(([name, value]) => [name, String(value)])).toString()
}

const moment = v.pipe(
  v.string(),
  v.check(text => !isNaN(Date.parse(text)) && new Date(text).toISOString() === text),
)
/** Between the machines of the service. The clock of the operator's own device may be wrong by any time. */
const CLOCK_DIFFERENCE_MS = 60_000

/** Anybody can report anything: it must neither hide the log from operators nor show them a secret. */
const reported = (length: number) =>
  v.pipe(
    v.nullable(v.string()),
    v.transform(text => (text && hideCredentials(text, length)) || null),
  )

/** Our own reports of what is no fault say "warn", and those of others may say anything. */
export const ReportedLevel = v.pipe(
  v.unknown(),
  v.transform(level => (level === 'warn' ? 'warning' : level)),
  v.fallback(v.picklist(ERROR_LEVELS), 'error'),
)

const ErrorLogEntry = v.pipe(
  v.strictObject({
    id: positiveInteger,
    level: ReportedLevel,
    message: reported(2000),
    stack: reported(5000),
    source: reported(255),
    category: reported(100),
    occurrenceCount: positiveInteger,
    firstOccurred: moment,
    lastOccurred: moment,
    resolved: v.boolean(),
    resolvedAt: v.nullable(moment),
    resolvedBy: v.nullable(positiveInteger),
    resolvedNote: reported(500),
  }),
  v.check(({ firstOccurred, lastOccurred }) => firstOccurred <= lastOccurred),
  v.check(({ resolved, resolvedAt, resolvedBy, resolvedNote, firstOccurred }) =>
    resolved
      ? Boolean(resolvedBy && resolvedAt && resolvedAt >= firstOccurred)
      : !resolvedAt && !resolvedBy && !resolvedNote,
  ),
)
export type ErrorLogEntry = v.InferOutput<typeof ErrorLogEntry>

/** For the service an error stays resolved, however often it comes back. */
export function errorStatus({ resolvedAt, lastOccurred }: ErrorLogEntry) {
  if (!resolvedAt) return 'unresolved'
  return lastOccurred > resolvedAt ? 'recurred' : 'resolved'
}

const INVALID = 'ADMIN_ERRORS_INVALID'
const Log = defineContract(
  INVALID,
  v.pipe(
    v.strictObject({
      success: v.literal(true),
      schemaVersion: v.literal(1),
      generatedAt: moment,
      errors: rowsWithUniqueIds(ErrorLogEntry),
      total: wholeNumber,
      limit: positiveInteger,
      offset: wholeNumber,
      hasMore: v.boolean(),
    }),
    v.check(({ errors, generatedAt }) => {
      const latest = Date.parse(generatedAt) + CLOCK_DIFFERENCE_MS
      return errors.every(
        ({ lastOccurred, resolvedAt }, index) =>
          [lastOccurred, resolvedAt].every(time => !time || Date.parse(time) <= latest) &&
          (!index || lastOccurred <= errors[index - 1]!.lastOccurred),
      )
    }),
    v.check(({ errors, total, limit, offset, hasMore }) => {
      const end = offset + errors.length
      // A page that has gone meanwhile is empty.
      const fits = errors.length ? end <= total : offset >= total
      return fits && errors.length <= limit && hasMore === end < total
    }),
  ),
)
/** One page of the log, which must be the one that was asked for. */
export function parseErrorLogPage(reply: unknown, limit = PAGE_SIZE, offset = 0) {
  const { errors: rows, total, generatedAt, ...place } = Log.read(reply)
  if (place.limit !== limit || place.offset !== offset) throw codedError(INVALID)
  return { rows, page: offset / limit + 1, pages: Math.ceil(total / limit), total, generatedAt }
}

const Stats = defineContract(
  INVALID,
  v.strictObject({
    success: v.literal(true),
    stats: v.pipe(
      v.strictObject({
        schemaVersion: v.literal(1),
        generatedAt: moment,
        total: wholeNumber,
        unresolved: wholeNumber,
        recent24Hours: wholeNumber,
        resolved: wholeNumber,
      }),
      v.check(
        ({ total, unresolved, resolved, recent24Hours }) =>
          resolved + unresolved === total && recent24Hours <= total,
      ),
    ),
  }),
)
export const parseErrorLogStats = (reply: unknown) => Stats.read(reply).stats

const Resolution = defineContract(
  INVALID,
  v.strictObject({
    success: v.literal(true),
    resolution: v.strictObject({
      id: positiveInteger,
      resolved: v.literal(true),
      resolvedAt: moment,
      resolvedBy: positiveInteger,
    }),
  }),
)
/** What has come of marking one; a reply about another is none. */
export function parseErrorResolution(reply: unknown, id: number) {
  const { resolution } = Resolution.read(reply)
  if (resolution.id !== id) throw codedError(INVALID)
  return resolution
}
