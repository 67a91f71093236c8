import type { LocationFix } from '@/location/locationFix'

const PRECISE_SOURCES = ['gps', 'glonass', 'fused', 'bluetooth', 'wifi_rtt_verified']

/** Whether the person is where the point stands, and not only somewhere around it. */
export const isAccurate = ({ source, accuracy }: LocationFix) =>
  PRECISE_SOURCES.includes(source ?? '') || (accuracy! > 0 && accuracy! <= 30)
