import { durationInLargestUnit } from '@/lib/durationInLargestUnit'
import { shortDateAndTime, timeOfDay } from '@/lib/formatDate'
import { interfaceLocale } from '@/lib/texts'
import t from './eventTexts'

/** How long ago something was reported; empty when nobody knows. */
export function formatAge(createdAt: string | null | undefined, now: number) {
  const age = now - Date.parse(createdAt ?? '')
  if (isNaN(age)) return ''
  const { unit, count } = durationInLargestUnit(age)
  return count ? t(`${unit}sAgo`, { count }) : t('justNow')
}

/** How long it stays on the map; empty when that is over or unknown. */
export function visibleForText(expiresAt: string | null | undefined, now: number) {
  const left = Date.parse(expiresAt ?? '') - now
  if (!(left > 0)) return ''
  const { unit, count } = durationInLargestUnit(left)
  return t('visibleFor', { time: t(`${unit}s`, { count }) })
}

/** The time of day, and before it the day unless that is today. */
export function formatMoment(at: string | null | undefined, now: number) {
  const moment = new Date(at ?? '')
  if (isNaN(moment.getTime())) return ''
  const isToday = moment.toDateString() === new Date(now).toDateString()
  return (isToday ? timeOfDay : shortDateAndTime)(moment.getTime())
}

/** Such as "2 часа" or "7 дней". */
export function formatHours(hours: number) {
  const [value, unit] = hours > 24 ? [hours / 24, 'day'] : [hours, 'hour']
  const style = { style: 'unit', unit, unitDisplay: 'long' } as const
  return new Intl.NumberFormat(interfaceLocale.value, style).format(value)
}
