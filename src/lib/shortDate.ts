import { dateLocale } from './texts'

/** A day for the edge of a row, such as "12 дек." */
export const shortDate = (time: number): string =>
  new Date(time).toLocaleDateString(dateLocale(), { day: 'numeric', month: 'short' })
