import { dateLocale } from '@/lib/texts'
import uiTexts from '@/ui/texts'
import t from './publicProfileTexts'

/** How long somebody takes to answer, as a figure and its unit. */
export function responseTime(minutes: number | null): { value: number | string; unit?: string } {
  if (minutes === null) return { value: '—' }
  if (minutes < 1) return { value: '<1', unit: uiTexts('minutes') }
  if (minutes < 60) return { value: minutes, unit: uiTexts('minutes') }
  const hours = Math.round(minutes / 60)
  return hours < 24
    ? { value: hours, unit: uiTexts('hours') }
    : { value: Math.round(minutes / 60 / 24), unit: t('days') }
}

/** Month and year. Only beside a day is the Russian month in the form that follows "с". */
export const memberSince = (time: string): string =>
  new Intl.DateTimeFormat(dateLocale(), { day: 'numeric', month: 'long', year: 'numeric' })
    .formatToParts(new Date(time))
    .filter(({ type }) => type === 'month' || type === 'year')
    .map(({ value }) => value)
    .join(' ')
