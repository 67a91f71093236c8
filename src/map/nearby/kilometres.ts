import { formatFigure } from '@/ui/formatFigure'
import t from './nearbyTexts'

/** Without the unit, and always with one decimal, so that they can be compared. */
export const formatKilometreFigure = (kilometres: number) =>
  formatFigure(kilometres, { minimumFractionDigits: 1, maximumFractionDigits: 1 })

export const kilometresText = (kilometres: number) =>
  t('requests.distance', { kilometres: formatKilometreFigure(kilometres) })
