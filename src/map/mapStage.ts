import type { Layer, Map } from 'leaflet'
import { inject, type InjectionKey, type Ref, type ShallowRef } from 'vue'
import type { LatLon } from '@/lib/parseLatLon'
import type { LocationFix } from '@/location/locationFix'
import type { RoadMarker } from '@/navigation/camera/cameraProps'
import type { NavigationPosition } from '@/navigation/navigationPosition'
import type { Helper } from './helpers/helper'
import type { Stretch } from './own/ownMotion'

/** Whoever looks at the map follows themselves. */
export const ONESELF = 'oneself'

/** What stands on the map, the lowest first; whoever goes from one to the next by keyboard keeps to this order. */
export const MAP_PANES = [
  'fuelStations',
  'eventMarkers',
  'helperMarkers',
  'selfMarker',
  'requestMarkers',
  'selectedMarker',
] as const
export type PaneName = (typeof MAP_PANES)[number]

export interface GuidedMarkerMotion extends Stretch {
  /** The direction of the road, in degrees from north; null where only the device knows which way it goes. */
  heading: number | null
  /** What is known of them there. Between two measurements it is predicted. */
  position: NavigationPosition
}

/** The map as its layers know it. Each is a component that lives no longer than the map. */
export interface MapStage {
  /** Never keep it, or what lies on it, in `ref` or `reactive`: the library breaks on proxies. */
  map: Map
  /** Puts a layer on the map, and tells whether the map has taken it. */
  attach(layer: Layer): boolean
  signedIn: Readonly<Ref<boolean>>
  showHelpers: Readonly<Ref<boolean>>
  /** Whom the map keeps in sight: ONESELF or a helper, by id. */
  followed: Ref<string | null>
  /** Where the person is, as far as the map shows it. */
  ownPlace: Ref<LatLon | null>
  /** The position behind it, as it was measured. */
  ownFix: ShallowRef<LocationFix | null>
  /** The phone isn't sure whether the person moves: whatever follows them stays where it is. */
  isHeld: Ref<boolean>
  /** How the navigator moves the person's point along the road; null while nobody is guided. */
  guided: ShallowRef<GuidedMarkerMotion | null>
  /** The map that turns with the driver lies over this one. */
  isCovered: Ref<boolean>
  /** What is reported on the road, also where this map doesn't show it: the driver's own map does. */
  roadMarkers: ShallowRef<readonly RoadMarker[]>
  /** The helpers who have a marker. */
  helpers: ShallowRef<readonly Helper[]>
  /** Those of them who are shown otherwise: whoever is on the way here, or was looked for. */
  hiddenHelpers: Set<string>
  /** Shows a place that somebody has asked for, and follows nobody any more. */
  flyTo(place: LatLon, zoom?: number, seconds?: number): void
  isFlying(): boolean
  /**
   * Goes on with whoever is followed, as evenly as their marker, and leaves room for their card; after a flight, if the
   * map is still on one.
   */
  keepInSight(place: LatLon, options?: { ms?: number; hasCard?: boolean }): void
  /** A view that was restored or looked for is nobody's to change. */
  isViewChosen(): boolean
  /** Has the live positions of what is in view sent at once, and not only after the next move. */
  tellView(): void
  /** Ends the live positions of what is in view. */
  leaveView(): void
}

export const mapStageInjectionKey: InjectionKey<Readonly<Ref<MapStage | undefined>>> = Symbol('mapStage')

/** For the layers of the map. They are there only while the map is. */
export const useMapStage = () => inject(mapStageInjectionKey)!.value!
