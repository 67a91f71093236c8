import { dateAndTime } from '@/lib/formatDate'
import { csvFile } from '../../frame/csv'
import t from './financeTexts'
import type { DirectSettlement } from './settlementSnapshot'
import { dateOrUnknown, methodName, statusName } from './settlementWords'

const COLUMNS = ['id', 'date', 'payer', 'recipient', 'amount', 'method', 'status'] as const

/** The settlements for bookkeeping, with amounts that can be calculated. */
export const buildSettlementsCsv = (settlements: readonly DirectSettlement[]): Blob =>
  csvFile([
    COLUMNS.map(column => t(`csv.${column}`)),
    ...settlements.map(({ id, created_at, user_name, recipient_name, amount, method, status }) => [
      id,
      dateOrUnknown(dateAndTime, created_at),
      user_name,
      recipient_name,
      amount,
      methodName(method),
      statusName(status),
    ]),
  ])
