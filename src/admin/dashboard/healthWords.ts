import { formatFigure } from '@/ui/formatFigure'
import type { HealthCheck } from './dashboardContract'
import t from './dashboardTexts'

type Key = HealthCheck['key']

const inMinutes = (milliseconds: number) => formatFigure(Math.round(milliseconds / 60_000))

/** A reading or a threshold with its unit. */
function measured(key: Key, value: number): string {
  if (key === 'telegram') return t('health.value.minutes', { value: inMinutes(value) })
  const isShare = key === 'http_errors' || key === 'memory'
  const digits = isShare ? 1 : 2
  const figure = formatFigure(isShare ? value * 100 : value, {
    minimumFractionDigits: digits,
    maximumFractionDigits: digits,
  })
  return t(isShare ? 'health.value.percent' : 'health.value.seconds', { value: figure })
}

export function healthValueText({ key, value }: HealthCheck): string {
  if (value === null) return t('health.value.noData')
  if (key === 'redis') return t(value >= 1 ? 'health.value.redisUp' : 'health.value.redisDown')
  if (key === 'telegram') return t('health.value.telegramSilent', { value: inMinutes(value) })
  return measured(key, value)
}

/** Why there is no reading, else from where on it would be worse; for a failure, what it has gone beyond. */
export function healthDetailText({ key, level, warning, critical, note }: HealthCheck): string {
  if (note) return t(`health.note.${note}`)
  if (level === 'critical' && critical !== null)
    return t('health.thresholdCritical', { value: measured(key, critical) })
  return warning === null ? '' : t('health.threshold', { value: measured(key, warning) })
}
