import type { Component } from 'vue'
import type { LatLon } from '@/lib/parseLatLon'
import type { NavigationPosition } from '../navigationPosition'
import type { Point } from '../route'
import type { CameraTheme } from './basemap/tileMode'
import type { NavigationOrientation } from './cameraRules'

/** What others warn drivers of. */
export interface RoadSign {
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
  routeGeometry: readonly Point[]
  /** What is left of it to drive: only that is drawn. */
  wayAhead?: readonly Point[]
  destination: LatLon | null
  signs: readonly RoadSign[]
  /** Who waits for the driver's help. */
  helped?: readonly Omit<RoadSign, 'press'>[]
  orientation: NavigationOrientation
  /** Keeps the driver in sight. */
  follow: boolean
  /** Shows the whole route instead. */
  overview: boolean
  /** Nothing proves that the driver moves: the map stays where it is. */
  cameraHold?: boolean
  tileTheme: CameraTheme
}

export interface CameraEvents {
  ready: []
  /** It can't be shown any more. */
  error: [failure: { message: string }]
  /** Somebody moves the map by hand. */
  'interaction-start': []
  'interaction-end': []
}
