import type { Map } from 'maplibre-gl'
import { watch } from 'vue'
import type { LatLonPair } from '../route'
import { addGroundLayers, readCssColor } from './layers'

const width = (far: number, near: number) => ['interpolate', ['linear'], ['zoom'], 10, far, 18, near] as never
const round = { 'line-cap': 'round', 'line-join': 'round' } as const

const ROUTE = 'kivrel-navigation-route'

/** Also at corners, where they would cross the route, names of streets keep clear of these signs that nobody sees. */
function keepNamesOff(map: Map) {
  const side = 8
  map.addImage('kivrel-nothing', { width: side, height: side, data: new Uint8Array(4 * side ** 2) })
  map.addLayer({
    id: `${ROUTE}-without-names`,
    source: ROUTE,
    type: 'symbol',
    layout: {
      'icon-image': 'kivrel-nothing',
      'icon-allow-overlap': true,
      'icon-padding': 0,
      'symbol-placement': 'line',
      // No letter fits between two.
      'symbol-spacing': 3 * side,
    },
  })
}

/** The way to drive, which is seen before everything else. */
export function useRouteLine(map: Map, route: () => readonly LatLonPair[]) {
  const draw = addGroundLayers(map, ROUTE, [
    {
      part: 'shadow',
      type: 'line',
      layout: round,
      paint: { 'line-color': readCssColor(map.getContainer(), '--map-land'), 'line-width': width(7, 22) },
    },
    {
      part: 'line',
      type: 'line',
      layout: round,
      paint: { 'line-color': readCssColor(map.getContainer(), '--map-route'), 'line-width': width(4, 16) },
    },
  ])
  keepNamesOff(map)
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
