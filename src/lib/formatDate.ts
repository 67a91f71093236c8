import { dateLocale } from './texts'

const formats = new Map<string, Intl.DateTimeFormat>()

/** Making a format takes hundreds of times as long as using it, so the rows of a list share theirs. */
export function formatDate(moment: string | number, options: Intl.DateTimeFormatOptions): string {
  const date = new Date(moment)
  if (isNaN(date.getTime())) return String(date)
  const { timeZone } = options
  const key = JSON.stringify([dateLocale(), options])
  const format =
    formats.get(key) ?? new Intl.DateTimeFormat(dateLocale(), { ...options, timeZone: timeZone ?? 'UTC' })
  formats.set(key, format)
  // A format keeps its time zone while people drive on, so it is told the time on their clock as if that were UTC.
  return format.format(timeZone ? date : date.getTime() - date.getTimezoneOffset() * 60_000)
}

/* How dates are written everywhere, the shortest form first. */

/** Such as "11:05". */
export const timeOfDay = (moment: string | number): string =>
  formatDate(moment, { hour: '2-digit', minute: '2-digit' })

/** A day for the edge of a row, such as "12 дек." */
export const shortDate = (moment: string | number): string =>
  formatDate(moment, { day: 'numeric', month: 'short' })

/** The same with the time of day, such as "21 дек., 11:05". */
export const shortDateAndTime = (moment: string | number): string =>
  formatDate(moment, { day: 'numeric', month: 'short', hour: '2-digit', minute: '2-digit' })

/** A day with its year, such as "24 дек. 2026 г." */
export const dateWithYear = (moment: string): string => formatDate(moment, { dateStyle: 'medium' })

/** The same with the time of day, such as "24 дек. 2026 г., 21:05". */
export const dateAndTime = (moment: string): string =>
  formatDate(moment, { dateStyle: 'medium', timeStyle: 'short' })

/** With the whole name of the month, such as "23 января 2027 г." */
export const longDate = (moment: string): string => formatDate(moment, { dateStyle: 'long' })

/** To the second, such as "24 дек. 2026 г., 21:05:09"; on the device's clock, unless a time zone is named. */
export const exactTime = (moment: string, timeZone?: string): string =>
  formatDate(moment, {
    day: '2-digit',
    month: 'short',
    year: 'numeric',
    hour: '2-digit',
    minute: '2-digit',
    second: '2-digit',
    timeZone,
  })

/** How far a moment of about today is from now, such as "5 минут назад" or "через 2 часа". */
export function fromNow(moment: string | number): string {
  const words = new Intl.RelativeTimeFormat(dateLocale(), { numeric: 'auto' })
  const minutes = Math.trunc((new Date(moment).getTime() - Date.now()) / 60_000)
  if (!minutes) return words.format(0, 'second')
  return Math.abs(minutes) < 60
    ? words.format(minutes, 'minute')
    : words.format(Math.trunc(minutes / 60), 'hour')
}
