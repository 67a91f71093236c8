import { dateAndTime } from '@/lib/exactTime'
import { dateLocale } from '@/lib/texts'
import t from './usersTexts'

/** A day with its year, such as "3 дек. 2025 г." */
export const dateOf = (time: string) =>
  new Date(time).toLocaleDateString(dateLocale(), { dateStyle: 'medium' })
export const momentOf = (time: string | null) => (time ? dateAndTime(time) : t('value.notSet'))
