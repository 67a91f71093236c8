import { formatFigure } from '@/ui/formatFigure'
import t from './nearbyTexts'

/** Kilometres as they stand in figures: always with one decimal, so that they can be compared. */
export const formatKilometres = (kilometres: number) =>
  formatFigure(kilometres, { minimumFractionDigits: 1, maximumFractionDigits: 1 })

export const kilometresText = (kilometres: number) =>
  t('requests.distance', { kilometres: formatKilometres(kilometres) })
