type Rating = number | string | null | undefined

/** People who have never been rated have none. */
export const hasRating = (value: Rating): boolean => Number(value) > 0 && Number.isFinite(Number(value))

export const formatRating = (value: Rating, digits = 1): string =>
  hasRating(value) ? Number(value).toFixed(digits) : '0.0'
