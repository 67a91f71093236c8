import { dateLocale, defineTexts } from '@/lib/texts'

const t = defineTexts('nav.units', {
  meters: ['{meters} м', '{meters} m'],
  kilometers: ['{kilometers} км', '{kilometers} km'],
  lessThanMinute: ['меньше минуты', 'less than a minute'],
  minutes: ['{minutes} мин', '{minutes} min'],
  hours: ['{hours} ч {minutes} мин', '{hours} h {minutes} min'],
})

/** A distance as one says it: rounded the more, the longer it is. */
export function roundDistance(meters: number): number {
  const step = meters < 100 ? 10 : meters < 1000 ? 50 : 100
  return Math.round(meters / step) * step
}

export function formatDistance(meters: number): string {
  const rounded = roundDistance(meters)
  if (meters < 1000) return t('meters', { meters: rounded })
  return t('kilometers', { kilometers: (rounded / 1000).toFixed(1) })
}

export function formatDuration(seconds: number): string {
  if (seconds < 60) return t('lessThanMinute')
  const minutes = Math.round(seconds / 60)
  if (seconds < 3600) return t('minutes', { minutes })
  return t('hours', { hours: Math.floor(minutes / 60), minutes: minutes % 60 })
}

/** The time on the clock, with two digits each. */
export const formatClockTime = (time: number | Date): string =>
  new Date(time).toLocaleTimeString(dateLocale('en-US'), { hour: '2-digit', minute: '2-digit' })

/** When somebody arrives who needs so many seconds from now. */
export const getETA = (seconds: number): string => formatClockTime(Date.now() + seconds * 1000)
