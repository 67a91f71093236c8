import { dateLocale } from './texts'

const formats = new Map<string, Intl.DateTimeFormat>()

/** Making a format takes hundreds of times as long as using it, so the rows of a list share theirs. */
export function formatDate(moment: string | number, options: Intl.DateTimeFormatOptions): string {
  const date = new Date(moment)
  if (isNaN(date.getTime())) return String(date)
  // A format keeps the time zone in which it was made, and people drive on.
  const key = JSON.stringify([dateLocale(), date.getTimezoneOffset(), options])
  const format = formats.get(key) ?? new Intl.DateTimeFormat(dateLocale(), options)
  formats.set(key, format)
  return format.format(date)
}
