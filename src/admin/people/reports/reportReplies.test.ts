import { expect, it } from 'vitest'
import { parseModerationAcknowledgement, parseUserReportPage } from './reportReplies'

const anna = '0A000000-0000-4000-8000-00000000000A'
const report = {
  id: 7,
  reporter_id: '00000000-0000-4000-8000-000000000001',
  reported_user_id: anna,
  reason: 'other',
  status: 'pending',
  comment: ' ',
  created_at: '2026-12-24T10:00:00Z',
  updated_at: '2026-12-24T10:00:00Z',
  reported_user_report_count: 4,
}
const pagination = { page: 1, limit: 25, total: 26, totalPages: 2, hasNext: true, hasPrevious: false }
const page = (row: object = {}, place: object = {}) =>
  parseUserReportPage({
    success: true,
    data: [{ ...report, ...row }],
    pagination: { ...pagination, ...place },
  })

it('reads complaints, however much people have written', () => {
  const { rows, ...place } = page({ reporter_name: `\u202e${'а'.repeat(600)}` })
  expect(rows).toMatchObject([{ reporter_name: `${'а'.repeat(87)}…` }])
  expect(rows).toMatchObject([{ reported_user_id: anna.toLowerCase(), comment: null, resolved_at: null }])
  expect(place).toEqual({ page: 1, pages: 2, total: 26 })
  // The queue has become shorter than the page that was asked for.
  expect(page({}, { page: 3, hasNext: false, hasPrevious: true }).pages).toBe(2)
})

it.each([
  ['an id as text', { id: '7' }, {}],
  ['no real person', { reporter_id: report.reporter_id.replace('-4', '-6') }, {}],
  ['an unknown reason', { reason: 'spam' }, {}],
  ['a decision that still waits', { resolved_at: report.created_at }, {}],
  ['a decision without its time', { status: 'resolved' }, {}],
  ['too few pages', {}, { totalPages: 1, hasNext: false }],
  ['a page before the first', {}, { hasPrevious: true }],
  ['more complaints than there are', {}, { total: 0, totalPages: 0, hasNext: false }],
])('refuses %s', (_, row, place) => expect(() => page(row, place)).toThrow('ADMIN_REPORTS_INVALID'))

it('takes no other decision for the one that was made', () => {
  const [shown] = page().rows
  const resolved_at = '2026-12-24T11:00:00Z'
  const data = { id: 7, action: 'warn', status: 'resolved', reported_user_id: anna, resolved_at }
  const read = (changed: object) =>
    parseModerationAcknowledgement({ success: true, data: { ...data, ...changed } }, shown!, 'warn')
  expect(read({})).toEqual({ status: 'resolved', resolved_at })
  const others = [
    { id: 8 },
    { action: 'ban' },
    { status: 'dismissed' },
    { reported_user_id: report.reporter_id },
  ]
  for (const other of others) expect(() => read(other)).toThrow('ADMIN_REPORT_DECISION_INVALID')
})
