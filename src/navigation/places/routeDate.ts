import { daysSince } from '@/lib/daysSince'
import { shortDateAndTime, timeOfDay } from '@/lib/formatDate'
import { routeHistory as t } from './placesTexts'

/** When somebody has driven, as one would say it. */
export function routeDate(time: string) {
  const days = daysSince(new Date(time))
  if (isNaN(days)) return ''
  if (days === 0) return t('today', { time: timeOfDay(time) })
  if (days === 1) return t('yesterday', { time: timeOfDay(time) })
  return shortDateAndTime(time)
}
