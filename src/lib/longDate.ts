import { formatDate } from './formatDate'

/** A day with its year, such as "23 января 2027 г." */
export const longDate = (time: string): string => formatDate(time, { dateStyle: 'long' })
