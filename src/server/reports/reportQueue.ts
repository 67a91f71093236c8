import { localStore } from '@/lib/safeStorage'
import { parseJson } from '@/lib/unknown'
import { withTabLock } from '@/lib/withTabLock'
import type { ErrorReport } from './errorReporter'

const KEY = 'kivrel:error-reports:queue'
const MOST = 30
const KEPT_MS = 14 * 24 * 60 * 60_000

/** A report that could not be delivered yet. */
interface QueuedReport {
  id: string
  body: ErrorReport
  createdAt: number
}

const isQueuedReport = (entry: Partial<QueuedReport> | null): entry is QueuedReport =>
  typeof entry?.id === 'string' &&
  entry.id !== '' &&
  typeof entry.body === 'object' &&
  entry.body !== null &&
  Number.isFinite(entry.createdAt)

export const isRecent = ({ createdAt }: QueuedReport) => Date.now() - createdAt <= KEPT_MS

function readReports(): QueuedReport[] {
  const stored = parseJson(localStore.read(KEY))
  return Array.isArray(stored) ? stored.filter(isQueuedReport) : []
}

/**
 * Changes the reports that wait, shared by all tabs, and gives them as they are then, oldest first. A storage
 * that refuses the change counts as empty.
 */
export function changeReports(edit: (reports: QueuedReport[]) => QueuedReport[]): Promise<QueuedReport[]> {
  const change = async () => {
    const reports = edit(readReports().slice(-MOST)).slice(-MOST)
    const stored = reports.length ? localStore.write(KEY, JSON.stringify(reports)) : localStore.remove(KEY)
    return stored ? reports : []
  }
  return withTabLock(KEY, change, change, 5000)
}

let counter = 0

/** Whether the report is stored for later. */
export async function queueReport(body: ErrorReport): Promise<boolean> {
  const reports = await changeReports(reports => {
    // Read only when it is this tab's turn, so that no two tabs give the same id.
    const createdAt = Date.now()
    const id = `${createdAt.toString(36)}-${(++counter).toString(36)}`
    return [...reports.filter(isRecent), { id, body, createdAt }]
  })
  return reports.length > 0
}
