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
