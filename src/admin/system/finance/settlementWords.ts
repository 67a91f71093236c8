import type { dateAndTime } from '@/lib/formatDate'
import { truncateUserText } from '../../frame/inShort'
import t from './financeTexts'
import type { DirectSettlement } from './settlementSnapshot'

/* Settlements in words, the same in the tables and in the file. */

export const methodName = (method: DirectSettlement['method']) => t(`method.${method}`)

const STATUSES = ['completed', 'pending', 'failed', 'refunded'] as const
export const statusOrUnknown = (status: string) => STATUSES.find(known => known === status) ?? 'unknown'
export const statusName = (status: string) => t(`status.${statusOrUnknown(status)}`)

export const participant = (name: string) => truncateUserText(name) || t('value.unknown')

/** The service may give any text for a date. */
export const dateOrUnknown = (format: typeof dateAndTime, moment: string) =>
  isNaN(Date.parse(moment)) ? t('value.unknown') : format(moment, 'en-US')
