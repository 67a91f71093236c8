import { shortDate } from '@/lib/formatDate'
import t from './openRequestsTexts'

const MINUTE = 60_000

/** How long ago somebody has asked for help, in as few letters as possible. */
export function requestAge(createdAt: string, now: number): string {
  const time = Date.parse(createdAt)
  if (isNaN(time)) return ''
  const minutes = Math.floor((now - time) / MINUTE)
  if (minutes < 1) return t('justNow')
  if (minutes < 60) return t('minutes', { count: minutes })
  const hours = Math.floor(minutes / 60)
  return hours < 24 ? t('hours', { count: hours }) : shortDate(time)
}
