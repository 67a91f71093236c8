import { expect, it } from 'vitest'
import {
  buildErrorLogQuery,
  errorStatus,
  parseErrorLogPage,
  parseErrorLogStats,
  parseErrorResolution,
} from './errorReplies'

const at = (minutes: number) =>
  new Date(Date.parse('2026-12-24T18:00:00.000Z') + minutes * 60_000).toISOString()

const error = {
  id: 7,
  level: 'error',
  message: 'Карта не загрузилась',
  stack: null,
  source: 'frontend',
  category: 'map',
  occurrenceCount: 3,
  firstOccurred: at(-9),
  lastOccurred: at(-5),
  resolved: false,
  resolvedAt: null,
  resolvedBy: null,
  resolvedNote: null,
}
const resolved = { ...error, resolved: true, resolvedAt: at(-7), resolvedBy: 2 }
const page = (errors: object[], place: object = {}) => ({
  success: true,
  schemaVersion: 1,
  generatedAt: at(0),
  errors,
  total: errors.length,
  limit: 25,
  offset: 0,
  hasMore: false,
  ...place,
})

it('asks for the newest errors, narrowed down by what is chosen', () => {
  const filters = { level: 'error', source: '', resolved: 'false' }
  expect(buildErrorLogQuery(filters, 25, 50)).toBe(
    'limit=25&offset=50&orderBy=last_occurred&order=DESC&level=error&resolved=false',
  )
})

it('shows whatever anybody has reported, without its secrets', () => {
  const odd = { message: '\u202e password: 1234', stack: 'a'.repeat(9000), source: ' ', category: '<b>' }
  const reports = [
    { ...error, ...odd, level: 'warn' },
    { ...error, id: 8, level: 'fatal' },
  ]
  const [row, other] = parseErrorLogPage(page(reports)).rows
  expect(row).toMatchObject({ level: 'warning', message: '[REDACTED]', source: null, category: '<b>' })
  expect(row!.stack).toHaveLength(5000)
  expect(other!.level).toBe('error')
})

it.each([
  ['none', [], {}],
  ['one that has happened again since it was resolved', [resolved], {}],
  ['two of the same moment', [error, { ...error, id: 8 }], { total: 26, hasMore: true }],
  ['a page that has gone', [], { total: 0 }],
])('reads a page with %s', (_, errors, place) =>
  expect(parseErrorLogPage(page(errors, place)).rows).toHaveLength(errors.length),
)

it('calls no error mended that has come back since', () => {
  const errors = [resolved, { ...resolved, id: 8, resolvedAt: at(-5) }, { ...error, id: 9 }]
  expect(parseErrorLogPage(page(errors)).rows.map(errorStatus)).toEqual([
    'recurred',
    'resolved',
    'unresolved',
  ])
})

it.each([
  ['a page of others', [error], { offset: 25, total: 26 }],
  ['an empty page that should have rows', [], { total: 3, hasMore: true }],
  ['a wrong end', [error], { hasMore: true }],
  ['an error from the future', [{ ...error, lastOccurred: at(2) }], {}],
  ['the same twice', [error, error], {}],
  ['a wrong order', [error, { ...error, id: 8, lastOccurred: at(-4) }], {}],
  ['a time without milliseconds', [{ ...error, firstOccurred: '2026-12-24T17:00:00Z' }], {}],
  ['a note on what isn’t resolved', [{ ...error, resolvedNote: 'x' }], {}],
  ['one resolved by nobody', [{ ...resolved, resolvedBy: null }], {}],
])('refuses %s', (_, errors, place) =>
  expect(() => parseErrorLogPage(page(errors, place))).toThrow('ADMIN_ERRORS_INVALID'),
)

it('trusts only counts that agree, and only a word about the error that was marked', () => {
  const stats = {
    schemaVersion: 1,
    generatedAt: at(0),
    total: 7,
    unresolved: 4,
    resolved: 3,
    recent24Hours: 7,
  }
  expect(parseErrorLogStats({ success: true, stats })).toEqual(stats)
  expect(() => parseErrorLogStats({ success: true, stats: { ...stats, total: 8 } })).toThrow()
  const resolution = { id: 7, resolved: true, resolvedAt: at(0), resolvedBy: 2 }
  expect(parseErrorResolution({ success: true, resolution }, 7)).toEqual(resolution)
  expect(() => parseErrorResolution({ success: true, resolution }, 8)).toThrow()
})
