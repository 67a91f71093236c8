import type { levels } from '../../frame/levels'
import { isRequest, stateOf, type BulkKind, type BulkRecord } from './bulkRecords'
import t from './bulkTexts'

export type BulkAction = 'block' | 'activate' | 'delete'

/** What has been asked of the service, and for which records. */
export interface BulkAttempt {
  key: string
  action: BulkAction
  kind: BulkKind
  records: readonly BulkRecord[]
  /** Where they stood. */
  page: number
  /** The reply was lost. */
  isUnclear: boolean
}

/** A record and where it stands. */
export interface RecordState {
  record: BulkRecord
  words: string
  level?: keyof typeof levels
}

/** What has come of each record, by what the service's lists say of it now. What is left to do comes first. */
export function bulkOutcome(
  { action, kind, records }: BulkAttempt,
  now: ReadonlyMap<string, BulkRecord | null>,
): RecordState[] {
  const outcomes = records.map(record => {
    const found = now.get(record.id)
    if (!found) return { record, words: t(`outcome.gone.${kind}`), isDone: action === 'delete' }
    if (action === 'delete') return { record, words: t(`outcome.kept.${kind}`), isDone: false }
    const isActive = !isRequest(found) && found.is_active
    return { record, words: stateOf(found), isDone: isActive === (action === 'activate') }
  })
  return outcomes
    .sort((one, other) => Number(one.isDone) - Number(other.isDone))
    .map(({ isDone, ...outcome }) => ({ ...outcome, level: isDone ? 'ok' : 'warning' }))
}
