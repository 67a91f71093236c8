import { csvFile } from '../../frame/csv'
import { problemName } from '../requestNames'
import { isRequest, recordStatusName, type BulkKind, type BulkRecord } from './bulkRecords'
import t from './bulkTexts'

const columns = {
  users: ['id', 'name', 'email', 'phone', 'status'],
  requests: ['id', 'description', 'problemType', 'status', 'amount'],
} as const

const cellsOf = (record: BulkRecord) =>
  isRequest(record)
    ? [
        record.id,
        record.description,
        problemName(record.problem_type),
        recordStatusName(record),
        record.amount,
      ]
    : [record.id, record.full_name, record.email, record.phone, recordStatusName(record)]

export const buildBulkCsv = (kind: BulkKind, records: readonly BulkRecord[]): Blob =>
  csvFile([columns[kind].map(name => t(`csv.${name}`)), ...records.map(cellsOf)])
