import t from './createTexts'
import type { RequestLocation } from './useRequestPlace'

/** How the device has found out where it is. */
const REQUEST_LOCATION_SOURCE_KEYS = {
  gps: 'location.source.gps',
  wifi: 'location.source.wifi',
  cell: 'location.source.cell',
  'ip-api': 'location.source.ip',
  ipapi: 'location.source.ip',
  ipwho: 'location.source.ip',
  ip_geoip: 'location.source.ip',
  cached: 'location.source.cached',
  default: 'location.source.default',
} as const

export function describeFix({ source, confidence }: RequestLocation): string {
  const key = REQUEST_LOCATION_SOURCE_KEYS[source as keyof typeof REQUEST_LOCATION_SOURCE_KEYS]
  return t('location.detected', {
    source: t(key ?? 'location.source.other'),
    confidence: Math.round(confidence),
  })
}

export const describeAccuracy = ({ accuracy }: RequestLocation): string =>
  t('location.accuracyMeters', { meters: Math.round(accuracy) })

export function summarizePlace(place: RequestLocation | null): string {
  if (!place) return t('location.summaryMissing')
  const { address } = place
  return address ? t('location.summaryManualAddress', { address }) : t('location.summaryAuto')
}
