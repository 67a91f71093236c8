import type { LatLon } from './parseLatLon'

/** A place by its coordinates, such as "54.719200, 20.501000". */
export const formatCoordinates = ({ lat, lon }: LatLon): string => `${lat.toFixed(6)}, ${lon.toFixed(6)}`
