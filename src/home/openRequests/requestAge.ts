import { durationInLargestUnit } from '@/lib/durationInLargestUnit'
import { shortDate } from '@/lib/formatDate'
import t from './openRequestsTexts'

/** How long ago somebody has asked for help, in as few letters as possible. */
export function requestAge(createdAt: string, now: number): string {
  const time = Date.parse(createdAt)
  if (isNaN(time)) return ''
  const { unit, count } = durationInLargestUnit(now - time)
  if (unit === 'day') return shortDate(time)
  return count ? t(`${unit}s`, { count }) : t('justNow')
}
