import type { LocationFix } from '@/location/locationFix'
import t from './ownPlaceTexts'

const PRECISE_SOURCES = ['gps', 'glonass', 'fused', 'bluetooth', 'wifi_rtt_verified']

/** Whether the person is where the point stands, and not only somewhere around it. */
export const isAccurate = ({ source, accuracy }: LocationFix) =>
  PRECISE_SOURCES.includes(source ?? '') || (accuracy! > 0 && accuracy! <= 30)

/** The accuracy as a figure with its unit; null when nobody knows it. */
export function readAccuracy({ accuracy }: LocationFix) {
  if (!(accuracy! > 0 && accuracy! < Infinity)) return null
  return accuracy! < 1000
    ? { value: Math.round(accuracy!), unit: t('meters') }
    : { value: Math.round(accuracy! / 1000), unit: t('kilometers') }
}
