import { dateLocale } from '@/lib/texts'

/** Month and year. Only beside a day is the Russian month in the form that follows "с". */
export const memberSince = (time: string): string =>
  new Intl.DateTimeFormat(dateLocale(), { day: 'numeric', month: 'long', year: 'numeric' })
    .formatToParts(new Date(time))
    .filter(({ type }) => type === 'month' || type === 'year')
    .map(({ value }) => value)
    .join(' ')
