import { longDate } from '@/lib/formatDate'
import t from './friendsViewTexts'

/** Since when two people are friends; empty when nobody knows. */
export const friendsSince = (time: string | null | undefined): string =>
  time && !isNaN(Date.parse(time)) ? t('since', { date: longDate(time) }) : ''
