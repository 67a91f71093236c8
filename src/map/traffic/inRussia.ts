import type { LatLon } from '@/lib/parseLatLon'

/** Whether a place lies in Russia or so near to it that the service for its jams knows the roads there. */
export const isInRussia = ({ lat, lon }: LatLon) =>
  lat >= 41 && lat <= 82 && lon >= 19 && lon <= 180 && (lon >= 30 || lat >= 50)
