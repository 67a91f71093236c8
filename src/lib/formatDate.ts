import { dateLocale, type EnglishVariant } from './texts'

const formats = new Map<string, Intl.DateTimeFormat>()

/** Making a format takes hundreds of times as long as using it, so the rows of a list share theirs. */
export function formatDate(
  moment: string | number,
  options: Intl.DateTimeFormatOptions,
  english?: EnglishVariant,
): string {
  const date = new Date(moment)
  if (isNaN(date.getTime())) return String(date)
  const { timeZone } = options
  const locale = dateLocale(english)
  const key = JSON.stringify([locale, options])
  const format =
    formats.get(key) ?? new Intl.DateTimeFormat(locale, { ...options, timeZone: timeZone ?? 'UTC' })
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

/** A day and its time, such as "21 дек., 11:05". */
export const shortDateAndTime = (moment: string | number, english?: EnglishVariant): string =>
  formatDate(moment, { day: 'numeric', month: 'short', hour: '2-digit', minute: '2-digit' }, english)

/** Such as "16 декабря"; with the year, unless that is this one. */
export function dateWithYearIfNeeded(moment: number, month: 'long' | 'short', now = Date.now()): string {
  const isThisYear = new Date(moment).getFullYear() === new Date(now).getFullYear()
  return formatDate(moment, { day: 'numeric', month, year: isThisYear ? undefined : 'numeric' })
}

/** A day with its year, such as "24 дек. 2026 г." */
export const dateWithYear = (moment: string, english?: EnglishVariant): string =>
  formatDate(moment, { dateStyle: 'medium' }, english)

/** A day with its year and the time, such as "24 дек. 2026 г., 21:05". */
export const dateAndTime = (moment: string, english?: EnglishVariant): string =>
  formatDate(moment, { dateStyle: 'medium', timeStyle: 'short' }, english)

/** A day with its year and the whole name of the month, such as "23 января 2027 г." */
export const longDate = (moment: string): string => formatDate(moment, { dateStyle: 'long' })

/** To the second, such as "24 дек. 2026 г., 21:05:09"; on the device's clock, unless a time zone is named. */
export const dateAndExactTime = (moment: string, timeZone?: string): string =>
  formatDate(moment, {
    day: '2-digit',
    month: 'short',
    year: 'numeric',
    hour: '2-digit',
    minute: '2-digit',
    second: '2-digit',
    timeZone,
  })

/** How many minutes, hours or days from now, such as "5 минут назад", "через 2 часа" or "вчера". */
export const relativeTime = (count: number, unit: 'second' | 'minute' | 'hour' | 'day'): string =>
  new Intl.RelativeTimeFormat(dateLocale(), { numeric: 'auto' }).format(count, unit)

/** How far a moment is from now, such as "5 минут назад". Only for less than a day: it never counts days. */
export function fromNow(moment: string | number, now: number): string {
  const exactly = (new Date(moment).getTime() - now) / 60_000
  if (Math.abs(exactly) < 1) return relativeTime(0, 'second')
  const minutes = Math.round(exactly)
  return Math.abs(minutes) < 60
    ? relativeTime(minutes, 'minute')
    : relativeTime(Math.round(exactly / 60), 'hour')
}
