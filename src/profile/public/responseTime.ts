import t from './publicProfileTexts'

/** How long somebody takes to answer, as a figure and its unit. */
export function responseTime(minutes: number | null): { value: number | string; unit?: string } {
  if (minutes === null) return { value: '—' }
  if (minutes < 1) return { value: '<1', unit: t('minutes') }
  if (minutes < 60) return { value: minutes, unit: t('minutes') }
  const hours = Math.round(minutes / 60)
  return hours < 24
    ? { value: hours, unit: t('hours') }
    : { value: Math.round(minutes / 60 / 24), unit: t('days') }
}
