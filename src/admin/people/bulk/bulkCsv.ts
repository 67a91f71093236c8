import { csvFile } from '@/lib/csv'
import { problemName } from '../requestNames'
import { isRequest, stateOf, type BulkKind, type BulkRecord } from './bulkRecords'
import t from './bulkTexts'

const columns = {
  users: ['id', 'name', 'email', 'phone', 'status'],
  requests: ['id', 'description', 'problemType', 'status', 'amount'],
} as const

const cellsOf = (record: BulkRecord) =>
  isRequest(record)
    ? [record.id, record.description, problemName(record.problem_type), stateOf(record), record.amount]
    : [record.id, record.full_name, record.email, record.phone, stateOf(record)]

/**
 * Spreadsheets calculate whatever begins like a formula, also after blanks, and people write what they like. Those that
 * divide cells by semicolons, as in Russian, take the middle of a text for the beginning of a cell, too.
 */
const FORMULA = /^(?=[\s\p{C}]*[=+\-@]|[\t\r])|(\r\n|[;\r\n])(?=["\s\p{C}]*[=+\-@])/gu
export const escapeBulkCsvCell = (value: unknown) => String(value ?? '').replace(FORMULA, "$1'")

export const bulkCsv = (kind: BulkKind, records: readonly BulkRecord[]): Blob =>
  csvFile(
    [columns[kind].map(name => t(`csv.${name}`)), ...records.map(cellsOf)].map(cells =>
      cells.map(escapeBulkCsvCell),
    ),
  )
