import type { LatLon } from '@/lib/parseLatLon'
import type { NavigationRoute } from '../route'

/** Where somebody is guided to. */
export interface DriveDestination {
  destination: LatLon
  name: string
  /** The request whose helper they are on the way as. */
  requestId: string | null
}

export type RouteReason = 'initial' | 'cold_restore' | 'off_route' | 'traffic_refresh'

/** A route from before, to go on with. */
export interface RestorableRoute {
  route: NavigationRoute
  currentStepIndex: number
  /** Only where no new one can be had. */
  fallbackOnly: boolean
}

type Goal = Pick<DriveDestination, 'destination'> & { requestId?: string | null }

export const isSameDrive = (one: Goal | null, other: Goal) =>
  one?.destination.lat === other.destination.lat &&
  one.destination.lon === other.destination.lon &&
  (one.requestId ?? null) === (other.requestId ?? null)
