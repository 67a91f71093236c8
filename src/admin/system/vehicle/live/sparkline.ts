const WIDTH = 300
const HEIGHT = 80
/** Above the highest and below the lowest point. */
const MARGIN = 4

/** The points of a line through all values, the lowest at the bottom. Two are needed for a line. */
export function sparkline(values: readonly number[]): string {
  if (values.length < 2) return ''
  const min = Math.min(...values)
  const span = Math.max(...values) - min || 1
  const step = WIDTH / (values.length - 1)
  return values
    .map((value, index) => {
      const y = HEIGHT - ((value - min) / span) * (HEIGHT - 2 * MARGIN) - MARGIN
      return `${(index * step).toFixed(1)},${y.toFixed(1)}`
    })
    .join(' ')
}
