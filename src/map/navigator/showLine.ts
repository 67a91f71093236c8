import { latLngBounds } from 'leaflet'
import type { Point } from '@/navigation/route'
import { flyToBounds } from '../flyToBounds'
import type { MapStage } from '../mapStage'

/** Pixels that stay free around a way, for what stands on it; above and below it fewer where there is little room. */
const MARGIN = 44
/** So high is the flag at its end. */
const FLAG = 60
/** With letters twice as large a sheet leaves the smallest phones no map. */
const LEAST_FREE = 0.2

/** What stands on the map at its upper edge, and what a sheet or a note covers of it from below. */
export function coveredHeights(area: HTMLElement) {
  const screen = area.closest('.map')
  const boxOf = (part: string) => screen?.querySelector(part)?.getBoundingClientRect()
  const map = area.getBoundingClientRect()
  const above = Math.max(0, (boxOf('.map-free')?.top ?? 0) - map.top)
  const sheet = boxOf('.map-panel, .navigation-camera-state')
  const isBeside = !sheet || sheet.right <= map.left
  const below = isBeside ? 0 : Math.max(0, map.bottom - sheet.top)
  return { above, below: Math.min(below, map.height * (1 - LEAST_FREE) - above) }
}

/** Shows the whole of some ways in the part of the map that is free. */
export function showLine(stage: MapStage, points: readonly Point[]) {
  const bounds = latLngBounds(points.map(([lat, lon]) => [lat, lon]))
  const area = stage.map.getContainer()
  const { above, below } = coveredHeights(area)
  const free = area.clientHeight - above - below
  const covered = {
    above: above + Math.min(FLAG, free / 3) - MARGIN,
    below: below + Math.min(MARGIN, free / 10) - MARGIN,
  }
  flyToBounds(stage, bounds, { margin: MARGIN, covered, isExact: true })
}
