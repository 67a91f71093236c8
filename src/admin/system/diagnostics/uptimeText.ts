import t from './diagnosticsTexts'

const UNITS = [
  ['days', 86_400],
  ['hours', 3600],
  ['minutes', 60],
  ['seconds', 1],
] as const

/** How long something has been running, in its three largest units. */
export function uptimeText(uptime: number): string {
  let left = Math.floor(uptime)
  const parts = UNITS.flatMap(([unit, seconds]) => {
    const count = Math.floor(left / seconds)
    left %= seconds
    return count ? t(`duration.${unit}`, { count }) : []
  })
  return parts.slice(0, 3).join(' ') || t('duration.seconds', { count: 0 })
}
