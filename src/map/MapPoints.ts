import { circleMarker, layerGroup } from 'leaflet'
import { defineComponent, onBeforeUnmount, watch } from 'vue'
import type { LatLon } from '@/lib/parseLatLon'
import { useDarkMode } from '@/shell/theme/useDarkMode'
import { useMapStage } from './mapStage'

interface Props {
  points: readonly { id: string; place: LatLon }[]
  /** A named value of the look, such as "--danger". */
  colour: string
}

/** What stands too close together for markers: thousands of these cost little. A press on one brings it forth. */
export const MapPoints = defineComponent(
  (props: Props, { emit }: { emit: (event: 'choose', id: string) => void }) => {
    const { map, attach } = useMapStage()
    const { isDark } = useDarkMode()
    const group = layerGroup()
    attach(group)
    onBeforeUnmount(() => group.remove())

    function draw() {
      const fillColor = getComputedStyle(map.getContainer()).getPropertyValue(props.colour)
      group.clearLayers()
      for (const { id, place } of props.points) {
        circleMarker([place.lat, place.lon], { radius: 5, stroke: false, fillColor, fillOpacity: 0.8 })
          .on('click', () => emit('choose', id))
          .addTo(group)
      }
    }
    watch([() => props.points, isDark], draw, { immediate: true, flush: 'post' })
    return () => null
  },
  {
    props: { points: { type: Array, required: true }, colour: { type: String, required: true } },
    emits: ['choose'],
  },
)
