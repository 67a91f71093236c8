import { isRequest, recordStatusName, type BulkKind, type BulkRecord } from './bulkRecords'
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
  /** What the service has answered: that it is done, even to each of them, or nothing that came through. */
  answer: 'done' | 'wholly done' | 'lost'
}

/** What has been done, in a sentence. */
export const doneText = ({ action, kind }: Pick<BulkAttempt, 'action' | 'kind'>, count: number) =>
  t(action === 'delete' ? `dialog.delete.success.${kind}` : `dialog.${action}.success`, { count })

/** What has come of a record, by what the service's lists say of it now; null when it has gone from them. */
export function describeRecordOutcome(
  { action, kind }: Pick<BulkAttempt, 'action' | 'kind'>,
  now: BulkRecord | null,
) {
  if (!now) return { words: t(`outcome.gone.${kind}`), isDone: action === 'delete' }
  if (action === 'delete') return { words: t(`outcome.kept.${kind}`), isDone: false }
  const isActive = !isRequest(now) && now.is_active
  return { words: recordStatusName(now), isDone: isActive === (action === 'activate') }
}
