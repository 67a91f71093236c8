import { formatFigure } from '@/ui/formatFigure'
import t from './nearbyTexts'

/** Without the unit. Always one decimal, so that distances can be compared. */
export const kilometresToOneDecimal = (kilometres: number) =>
  formatFigure(kilometres, { minimumFractionDigits: 1, maximumFractionDigits: 1 })

export const kilometresText = (kilometres: number) =>
  t('requests.distance', { kilometres: kilometresToOneDecimal(kilometres) })
