import { calendarDaysSince } from '@/lib/calendarDaysSince'
import { relativeTime, longDate } from '@/lib/formatDate'

/** For a week in words, such as "yesterday", then the whole date. */
export function reviewDate(time: string, now: number): string {
  // Clocks differ: what seems to come from tomorrow has only just been written.
  const days = Math.max(0, calendarDaysSince(new Date(time), now))
  return days < 7 ? relativeTime(-days, 'day') : longDate(time)
}
