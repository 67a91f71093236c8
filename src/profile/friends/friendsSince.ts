import { dateLocale } from '@/lib/texts'
import t from './friendsViewTexts'

/** Since when two people are friends; empty when nobody knows. */
export function friendsSince(time: string | null | undefined): string {
  const date = new Date(time ?? NaN)
  if (isNaN(date.getTime())) return ''
  return t('since', {
    date: date.toLocaleDateString(dateLocale(), { day: 'numeric', month: 'long', year: 'numeric' }),
  })
}
