import { shortDateAndTime, timeOfDay } from '@/lib/formatDate'
import { interfaceLocale } from '@/lib/texts'
import t from './eventTexts'

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

/** The largest whole unit that a time has at least one of, minutes at the least. */
function inUnits(ms: number) {
  if (ms < HOUR) return { unit: 'minutes', count: Math.floor(ms / MINUTE) } as const
  if (ms < DAY) return { unit: 'hours', count: Math.floor(ms / HOUR) } as const
  return { unit: 'days', count: Math.floor(ms / DAY) } as const
}

/** How long ago something was reported; empty when nobody knows. */
export function formatAge(createdAt: string | null | undefined, now: number) {
  const age = now - Date.parse(createdAt ?? '')
  if (isNaN(age)) return ''
  if (age < MINUTE) return t('justNow')
  const { unit, count } = inUnits(age)
  return t(`${unit}Ago`, { count })
}

/** How long it stays on the map; empty when that is over or unknown. */
export function formatLeft(expiresAt: string | null | undefined, now: number) {
  const left = Date.parse(expiresAt ?? '') - now
  if (!(left > 0)) return ''
  const { unit, count } = inUnits(left)
  return t('visibleFor', { time: t(unit, { count }) })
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
