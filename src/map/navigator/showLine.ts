import { latLngBounds, point } from 'leaflet'
import type { Point } from '@/navigation/route'
import type { MapStage } from '../mapStage'

const MARGIN = 50

/** What a sheet on a phone covers of the map, from below. */
function coveredHeight(area: HTMLElement) {
  const sheet = area.closest('.map')?.querySelector('.map-panel')?.getBoundingClientRect()
  const { left, right, top, bottom } = area.getBoundingClientRect()
  const isOnMap = sheet && sheet.left < right && sheet.right > left
  // The smallest phones show no map beside it.
  return isOnMap ? Math.min(Math.max(0, bottom - sheet.top), (bottom - top) * 0.6) : 0
}

/** Shows the whole of a way, as near as possible, in the part of the map that is free. */
export function showLine({ map, flyTo }: MapStage, points: readonly Point[]) {
  const bounds = latLngBounds(points.map(([lat, lon]) => [lat, lon]))
  const covered = coveredHeight(map.getContainer())
  const zoom = map.getBoundsZoom(bounds, false, point(2 * MARGIN, 2 * MARGIN + covered))
  const middle = map.project(bounds.getCenter(), zoom).add([0, covered / 2])
  const { lat, lng: lon } = map.unproject(middle, zoom)
  flyTo({ lat, lon }, zoom)
}
