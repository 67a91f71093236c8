import { durationInLargestUnit } from '@/lib/durationInLargestUnit'
import { shortDate } from '@/lib/formatDate'
import { defineTexts } from '@/lib/texts'

const t = defineTexts('time', {
  justNow: ['сейчас', 'now'],
  minutesShort: ['{count} мин', '{count} min'],
  hoursShort: ['{count} ч', '{count} h'],
  daysShort: ['{count} дн', '{count} d'],
})

/** How long ago something was, for the edge of a row; empty when nobody knows. Clocks differ: the future is now. */
export function formatShortRelativeTime(time: number, now: number): string {
  if (Number.isNaN(time)) return ''
  const { unit, count } = durationInLargestUnit(now - time)
  if (unit === 'day' && count >= 7) return shortDate(time)
  return count ? t(`${unit}sShort`, { count }) : t('justNow')
}
