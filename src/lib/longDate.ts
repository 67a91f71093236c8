import { dateLocale } from './texts'

/** A day with its year, such as "23 января 2027 г." */
export const longDate = (time: string): string =>
  new Date(time).toLocaleDateString(dateLocale(), { dateStyle: 'long' })
