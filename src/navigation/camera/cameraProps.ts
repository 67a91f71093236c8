import type { Component } from 'vue'
import type { LatLon } from '@/lib/parseLatLon'
import type { NavigationPosition } from '../navigationPosition'
import type { LatLonPair } from '../route'
import type { TileTheme } from './basemap/tileMode'
import type { NavigationOrientation } from './cameraRules'

/** A marker on the driver's map: something reported on the road, or somebody who waits for this driver's help. */
export interface RoadMarker {
  id: string
  place: LatLon
  label: string
  icon: Component
  /** Stands in place of the icon. */
  emoji?: string
  /** Stands before all others. */
  isChosen?: boolean
  /** Tells more of it. */
  press: () => void
}

export interface CameraProps {
  position: NavigationPosition | null
  routeGeometry: readonly LatLonPair[]
  /** What is left of the route to drive: only that is drawn. */
  wayAhead?: readonly LatLonPair[]
  destination: LatLon | null
  signs: readonly RoadMarker[]
  /** Who waits for the driver's help. */
  helped?: readonly Omit<RoadMarker, 'press'>[]
  orientation: NavigationOrientation
  /** Keeps the driver in sight. */
  follow: boolean
  /** Shows the whole route instead. */
  overview: boolean
  /** Nothing proves that the driver moves: the map stays where it is. */
  cameraHold?: boolean
  tileTheme: TileTheme
}

export interface CameraEvents {
  ready: []
  /** The map can't be shown any more. */
  error: [failure: { message: string }]
  /** Somebody moves the map by hand. */
  'interaction-start': []
  'interaction-end': []
}
