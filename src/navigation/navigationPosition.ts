import type { LocationFix } from '@/location/locationFix'

/** The driver's own position, with what is known of it on the route that they follow. */
export interface NavigationPosition extends LocationFix {
  /** In m/s: how fast they get on, also where the device tells no speed. */
  pace?: number

  /** Where it is drawn: on the road, when it belongs there. */
  displayLat?: number
  displayLon?: number

  routeMatched?: boolean
  /** "matched", or why not. */
  routeMatchReason?: string
  /** Metres from the route, and how many there may be. */
  routeMatchDistance?: number | null
  routeMatchThreshold?: number
  routeSegmentIndex?: number | null
  /** The direction of the road there. */
  routeBearing?: number | null
}

export const paceOf = ({ speed, pace = speed ?? 0 }: NavigationPosition) => pace
