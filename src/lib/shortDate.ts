import { formatDate } from './formatDate'

/** A day for the edge of a row, such as "12 дек." */
export const shortDate = (time: number): string => formatDate(time, { day: 'numeric', month: 'short' })

/** The same with the time of day, such as "21 дек., 11:05". */
export const shortDateAndTime = (time: string | number): string =>
  formatDate(time, {
    day: 'numeric',
    month: 'short',
    hour: '2-digit',
    minute: '2-digit',
  })
