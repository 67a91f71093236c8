import type { Component } from 'vue'
import type { LatLon } from '@/lib/parseLatLon'
import type { NavigationPosition } from '../navigationPosition'
import type { LatLonPair } from '../route'
import type { TileTheme } from './basemap/tileMode'
import type { NavigationOrientation } from './cameraRules'

/** What others warn drivers of. */
export interface RoadMarker {
  id: string
  place: LatLon
  label: string
  icon: Component
  /** Stands in its place. */
  emoji?: string
  /** Stands before all others. */
  isChosen?: boolean
  /** Tells more of it. */
  press: () => void
}

export interface CameraProps {
  position: NavigationPosition | null
  routeGeometry: readonly LatLonPair[]
  /** What is left of it to drive: only that is drawn. */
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
  /** It can't be shown any more. */
  error: [failure: { message: string }]
  /** Somebody moves the map by hand. */
  'interaction-start': []
  'interaction-end': []
}
