import { expect, it } from 'vitest'
import { parseWorkJournalPage } from './journalPage'

const at = '2026-01-02T03:04:05Z'
const entry = {
  id: '0000000A-0000-4000-8000-000000000001',
  kind: 'analysis',
  status: 'awaiting_owner',
  origin: 'assistant',
  subjectType: 'general',
  subjectId: null,
  title: 'Не приходит код',
  summary: 'а'.repeat(9000),
  details: null,
  evidence: { sent: 3 },
  proposedReply: null,
  ownerDecision: null,
  ownerDecidedAt: null,
  deliveredAt: null,
  resolvedAt: null,
  resolvedNote: null,
  createdAt: at,
  updatedAt: at,
}
const { evidence: _, ...withoutEvidence } = entry
const place = { limit: 25, offset: 0, total: 1, hasMore: false }
const reply = {
  success: true,
  schemaVersion: 1,
  entries: [entry as object],
  open: { total: 2, awaitingOwner: 1 },
  pagination: place,
  generatedAt: at,
}

it('reads a page, however much somebody has written, and one that has gone meanwhile', () => {
  const { rows, ...page } = parseWorkJournalPage(reply, 1)
  expect(rows).toMatchObject([{ title: 'Не приходит код', evidence: '{\n  "sent": 3\n}' }])
  expect(page).toMatchObject({ page: 1, pages: 1, total: 1 })
  const gone = { ...reply, entries: [], pagination: { ...place, offset: 50 } }
  expect(parseWorkJournalPage(gone, 3)).toMatchObject({ rows: [], pages: 1 })
})

it.each([
  ['a decision without its time', { entries: [{ ...entry, ownerDecision: 'approved' }] }],
  ['a time without its decision', { entries: [{ ...entry, ownerDecidedAt: at }] }],
  ['nothing about evidence', { entries: [withoutEvidence] }],
  ['an entry twice', { entries: [entry, entry], pagination: { ...place, total: 2 } }],
  ['more that waits for the owner than is open', { open: { total: 1, awaitingOwner: 2 } }],
  ['another page than was asked for', { pagination: { ...place, offset: 25 } }],
  ['fewer entries than it tells of', { pagination: { ...place, total: 2 } }],
])('refuses %s', (_, change) =>
  expect(() => parseWorkJournalPage({ ...reply, ...change }, 1)).toThrow('WORK_JOURNAL_INVALID'),
)
