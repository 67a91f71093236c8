import { formatDate } from './formatDate'

/** A day with its year, such as "24 дек. 2026 г." */
export const dateWithYear = (moment: string): string => formatDate(moment, { dateStyle: 'medium' })

/** A moment with its year, such as "24 дек. 2026 г., 21:05". */
export const dateAndTime = (moment: string): string =>
  formatDate(moment, { dateStyle: 'medium', timeStyle: 'short' })

/** The same to the second, such as "24 дек. 2026 г., 21:05:09"; on the device's clock, unless a time zone is named. */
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
