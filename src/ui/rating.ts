import { formatFigure } from './formatFigure'

type Rating = number | string | null | undefined

/** People who have never been rated have none. */
export const hasRating = (value: Rating): boolean => Number(value) > 0 && Number.isFinite(Number(value))

/** Empty for whoever has none: nothing is said then, and never that it is 0. */
export const formatRating = (value: Rating, digits = 1): string =>
  hasRating(value)
    ? formatFigure(Number(value), { minimumFractionDigits: 1, maximumFractionDigits: digits })
    : ''
