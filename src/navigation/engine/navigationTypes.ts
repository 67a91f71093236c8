import type { NavigationRoute, RouteStep } from '../route'

/** What is known of a position that a route may begin at. */
export interface RoutingOriginOptions {
  /** The caller vouches that routes may begin there. */
  allowRouteRefresh?: boolean
  /** When it was measured. */
  sampleTimestamp?: number
  /** It comes from radio positioning and may be older. */
  radioOrigin?: boolean
  /** Rough: good enough for a first route, and for no other. */
  approximateOrigin?: boolean
}

export interface StartOptions extends RoutingOriginOptions {
  avoidFerries?: boolean
}

export interface ResumeOptions extends RoutingOriginOptions {
  currentStepIndex?: number
  speedKmh?: number
  heading?: number | null
}

export interface PositionUpdateOptions extends RoutingOriginOptions {
  /** False for a position that nobody can be said to have arrived by. */
  allowArrival?: boolean
}

/** Where the driver is on the route. Distances are metres, durations seconds. */
export interface NavigationUpdate {
  /** The maneuver ahead. */
  currentStep: RouteStep
  currentStepIndex: number
  totalSteps: number
  distanceToManeuver: number
  /** They are off the route, and what lies ahead on it says nothing to them. */
  hasLeft?: boolean
  /** As the crow flies. */
  distanceToDestination: number
  remainingDistance: number
  remainingDuration: number
  /** The time on the clock. */
  eta: string
  arrived: false
}

export interface NavigationArrival {
  arrived: true
  /** Only the first time. */
  announced: boolean
}

/** Why a route was replaced on the way. */
export type RebuildReason = 'off_route' | 'traffic_refresh'

export interface NavigationCallbacks {
  onUpdate?(update: NavigationUpdate): void
  /** Once for each navigation. */
  onArrival?(): void
  onRouteRebuilt?(route: NavigationRoute, why: { reason: RebuildReason }): void
}
