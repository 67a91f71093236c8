import type { Map } from 'maplibre-gl'
import { shallowRef, watch } from 'vue'
import { useNow } from '@/lib/useNow'
import type { NavigationPosition } from '../navigationPosition'
import { radioUncertaintyRadius, readDisplayPoint } from './cameraRules'
import { addGroundLayers, readCssColor } from './layers'
import { circleAround, uncertaintyFillOpacity } from './uncertaintyCircle'

/** Where somebody may be who is placed only by the radio stations around them. Returns how many metres that is. */
export function useUncertaintyCircle(map: Map, position: () => NavigationPosition | null) {
  const color = readCssColor(map.getContainer(), '--map-uncertain')
  const draw = addGroundLayers(map, 'kivrel-navigation-radio-uncertainty', [
    { part: 'fill', type: 'fill', paint: { 'fill-color': color } },
    {
      part: 'line',
      type: 'line',
      paint: { 'line-color': color, 'line-width': 2, 'line-dasharray': [2, 1.5] },
    },
  ])
  const radius = shallowRef<number | null>(null)
  const now = useNow(5_000)
  watch(
    [position, now],
    ([fix]) => {
      const meters = (radius.value = fix && radioUncertaintyRadius(fix))
      const center = meters && readDisplayPoint(fix!)
      if (!meters || !center) return draw(null)
      draw({ type: 'Polygon', coordinates: [circleAround(center, meters)] })
      const { clientWidth: width, clientHeight: height } = map.getContainer()
      map.setPaintProperty(
        'kivrel-navigation-radio-uncertainty-fill',
        'fill-opacity',
        uncertaintyFillOpacity(meters, center.lat, { width, height }),
      )
    },
    { immediate: true },
  )
  return radius
}
