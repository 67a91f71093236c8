import { formatFigure } from '@/ui/formatFigure'
import uiTexts from '@/ui/texts'
import t from './financeTexts'

const oneDigit = { minimumFractionDigits: 1, maximumFractionDigits: 1 }

/** Roubles in a few letters: 15400 are "15,4K". What is no number counts as nothing. */
export function shortAmount(amount: unknown): string {
  const roubles = Number(amount) || 0
  return roubles >= 1000
    ? `${formatFigure(roubles / 1000, oneDigit)}K`
    : formatFigure(roubles, { maximumFractionDigits: 0, useGrouping: false })
}
export const formatRubles = (amount: unknown) => `${shortAmount(amount)} ₽`

/** How long the person takes to answer a request, as a figure and its unit. */
export function averageResponseTime(seconds: number | null | undefined): {
  value: string
  unit?: string
} {
  if (!seconds) return { value: '-' }
  if (seconds < 60) return { value: formatFigure(seconds), unit: uiTexts('seconds') }
  return seconds < 3600
    ? { value: formatFigure(Math.round(seconds / 60)), unit: uiTexts('minutes') }
    : { value: formatFigure(Math.round(seconds / 3600)), unit: uiTexts('hours') }
}

export function callDurationText(seconds: number | null): string {
  if (!seconds) return '—'
  const minutes = Math.floor(seconds / 60)
  const rest = { seconds: Math.floor(seconds % 60) }
  return minutes ? t('calls.durationMinutesSeconds', { minutes, ...rest }) : t('calls.durationSeconds', rest)
}
