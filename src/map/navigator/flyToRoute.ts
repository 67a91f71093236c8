import { latLngBounds } from 'leaflet'
import type { LatLonPair } from '@/navigation/route'
import { flyToBounds } from '../flyToBounds'
import type { MapStage } from '../mapStage'
import { measureCoveredHeights } from '../measureCoveredHeights'

/** Pixels that stay free around a way, for what stands on it; above and below it fewer where there is little room. */
const MARGIN = 44
/** So high is the flag at its end. */
const FLAG = 60

/** Shows the whole of some ways in the part of the map that is free. */
export function flyToRoute(stage: MapStage, points: readonly LatLonPair[]) {
  const bounds = latLngBounds(points.map(([lat, lon]) => [lat, lon]))
  const area = stage.map.getContainer()
  const { above, below } = measureCoveredHeights(area)
  const free = area.clientHeight - above - below
  const covered = {
    above: above + Math.min(FLAG, free / 3) - MARGIN,
    below: below + Math.min(MARGIN, free / 10) - MARGIN,
  }
  flyToBounds(stage, bounds, { margin: MARGIN, covered, isExact: true })
}
