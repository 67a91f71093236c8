/** Latitude, longitude. */
export type LatLonPair = readonly [lat: number, lon: number]

export interface Lane {
  /** Leads where the route goes on. */
  valid: boolean
  /** Where it leads: "straight", "slight-left", "uturn". */
  arrows: readonly string[]
}

/** One maneuver and the way from it to the next. Distances are metres, durations seconds. */
export interface RouteStep {
  index: number
  distance: number
  duration: number
  /** From the start of the route to this step. */
  accumulatedDistance: number
  icon: string
  /** Its type, with the modifier behind a hyphen, as the planner names them: "turn-slight left". */
  maneuver: string
  /** Which exit of a roundabout. */
  exit?: number
  /** "driving", or "ferry". */
  mode?: string
  /** The street; may be empty. */
  name: string
  location: LatLonPair | null
  /** From left to right, where the driver has to choose one before the maneuver. */
  lanes?: readonly Lane[]
}

/** A way to drive. Routes are told apart by identity: keep them in `shallowRef`. */
export interface NavigationRoute {
  /** Its place in the planner's answer. */
  id: number
  distance: number
  duration: number
  geometry: readonly LatLonPair[]
  steps: readonly RouteStep[]
  avoidFerries?: boolean

  /** What people have reported along it: "reported_blockage", "advisory", "clear" or "unknown". */
  communityHazardStatus: string
  /** How much of it could be checked for that: "full", "partial" or "unavailable". */
  communityHazardCoverage: string
  communityHazardPenaltySeconds: number
  communityHazardCount: number
  communityHazards: unknown[]

  /** Only where live traffic is known. */
  trafficDelay?: number
  trafficDelayPercent?: number
  trafficDuration?: number

  /** What is added to the duration when routes are compared. */
  avoidPenalty?: number
  trafficPenalty?: number
  durationWithEvents?: number
}
