import { daysSince } from '@/lib/daysSince'
import { dateLocale } from '@/lib/texts'

/** For a week in words, such as "yesterday", then the whole date. */
export function reviewDate(time: string): string {
  const date = new Date(time)
  // Clocks differ: what seems to come from tomorrow has only just been written.
  const days = Math.max(0, daysSince(date))
  return days < 7
    ? new Intl.RelativeTimeFormat(dateLocale(), { numeric: 'auto' }).format(-days, 'day')
    : date.toLocaleDateString(dateLocale(), { day: 'numeric', month: 'long', year: 'numeric' })
}
