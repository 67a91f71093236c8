import type { Map } from 'maplibre-gl'
import { watch } from 'vue'
import type { Point } from '../route'
import { colorOn, drawOnGround } from './layers'

const width = (far: number, near: number) => ['interpolate', ['linear'], ['zoom'], 10, far, 18, near] as never
const round = { 'line-cap': 'round', 'line-join': 'round' } as const

/** The way to drive, which is seen before everything else. */
export function useRouteLine(map: Map, route: () => readonly Point[]) {
  const draw = drawOnGround(map, 'kivrel-navigation-route', [
    {
      part: 'shadow',
      type: 'line',
      layout: round,
      paint: { 'line-color': colorOn(map.getContainer(), '--map-land'), 'line-width': width(7, 16) },
    },
    {
      part: 'line',
      type: 'line',
      layout: round,
      paint: { 'line-color': colorOn(map.getContainer(), '--map-route'), 'line-width': width(4, 10) },
    },
  ])
  watch(
    route,
    points =>
      draw(
        points.length > 1
          ? { type: 'LineString', coordinates: points.map(([lat, lon]) => [lon, lat]) }
          : null,
      ),
    { immediate: true },
  )
}
