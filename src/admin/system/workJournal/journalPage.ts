import * as v from 'valibot'
import { defineContract, object, time, trimmedText, wholeNumber } from '@/lib/defineContract'
import { rowsWithUniqueIds } from '../../frame/listReplies'

export const PAGE_SIZE = 25
const LONGEST_EVIDENCE = 50_000

export const JOURNAL_KINDS = ['analysis', 'remark', 'task', 'digest'] as const
export const JOURNAL_STATUSES = [
  'open',
  'awaiting_owner',
  'approved',
  'rejected',
  'done',
  'dismissed',
] as const
const ORIGINS = ['assistant', 'scheduler', 'admin'] as const
const SUBJECTS = ['support_ticket', 'complaint', 'error', 'release', 'general'] as const
const DECISIONS = ['approved', 'rejected', 'edited'] as const

const moment = v.nullable(time)

const WorkJournalEntry = v.pipe(
  object({
    id: v.pipe(v.string(), v.regex(/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i)),
    kind: v.picklist(JOURNAL_KINDS),
    status: v.picklist(JOURNAL_STATUSES),
    origin: v.picklist(ORIGINS),
    subjectType: v.picklist(SUBJECTS),
    subjectId: trimmedText,
    title: trimmedText,
    summary: trimmedText,
    details: trimmedText,
    /** Whatever the entry is based on, to be read. */
    evidence: v.pipe(
      v.unknown(),
      v.transform(evidence =>
        evidence === null ? null : JSON.stringify(evidence, null, 2).slice(0, LONGEST_EVIDENCE),
      ),
    ),
    proposedReply: trimmedText,
    ownerDecision: v.nullable(v.picklist(DECISIONS)),
    ownerDecidedAt: moment,
    /** When the owner has got it. */
    deliveredAt: moment,
    resolvedAt: moment,
    resolvedNote: trimmedText,
    createdAt: time,
    updatedAt: time,
  }),
  v.check(({ ownerDecision, ownerDecidedAt }) => (ownerDecision === null) === (ownerDecidedAt === null)),
)
export type WorkJournalEntry = v.InferOutput<typeof WorkJournalEntry>

const Page = object({
  success: v.literal(true),
  schemaVersion: v.literal(1),
  entries: v.pipe(rowsWithUniqueIds(WorkJournalEntry), v.maxLength(PAGE_SIZE)),
  /** Of all entries, whatever was asked for. */
  open: v.pipe(
    object({ total: wholeNumber, awaitingOwner: wholeNumber }),
    v.check(({ total, awaitingOwner }) => awaitingOwner <= total),
  ),
  pagination: object({
    limit: v.literal(PAGE_SIZE),
    offset: wholeNumber,
    total: wholeNumber,
    hasMore: v.boolean(),
  }),
  generatedAt: time,
})

/** A page that has gone meanwhile is empty; any other has as many entries as its figures tell. */
export function parseWorkJournalPage(reply: unknown, page: number) {
  const offset = (page - 1) * PAGE_SIZE
  const Asked = v.pipe(
    Page,
    v.check(({ entries, pagination: { offset: given, total, hasMore } }) => {
      const upTo = offset + entries.length
      return given === offset && hasMore === upTo < total && (entries.length ? upTo <= total : !hasMore)
    }),
  )
  const {
    entries: rows,
    pagination,
    open,
    generatedAt,
  } = defineContract('WORK_JOURNAL_INVALID', Asked).read(reply)
  const { total } = pagination
  return { rows, page, pages: Math.ceil(total / PAGE_SIZE), total, open, generatedAt }
}
