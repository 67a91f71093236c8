import { shortDate } from '@/lib/formatDate'
import { defineTexts } from '@/lib/texts'

const t = defineTexts('time', {
  justNow: ['сейчас', 'now'],
  minutesShort: ['{count} мин', '{count} min'],
  hoursShort: ['{count} ч', '{count} h'],
  daysShort: ['{count} дн', '{count} d'],
})

const MINUTE = 60_000

/** How long ago something was, for the edge of a row; empty when nobody knows. Clocks differ: the future is now. */
export function formatShortRelativeTime(time: number, now: number): string {
  if (Number.isNaN(time)) return ''
  const minutes = Math.floor((now - time) / MINUTE)
  const hours = Math.floor(minutes / 60)
  const days = Math.floor(hours / 24)
  if (minutes < 1) return t('justNow')
  if (hours < 1) return t('minutesShort', { count: minutes })
  if (days < 1) return t('hoursShort', { count: hours })
  return days < 7 ? t('daysShort', { count: days }) : shortDate(time)
}
