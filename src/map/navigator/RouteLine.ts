import { polyline, svg } from 'leaflet'
import { defineComponent, onBeforeUnmount, watch } from 'vue'
import type { LatLonPair } from '@/navigation/route'
import { useMapStage } from '../mapStage'

interface Props {
  points: readonly LatLonPair[]
  /** The class that colours it. */
  look: string
  /** Lies over the others. */
  chosen?: boolean
}

/** A way to drive, along the roads. */
export const RouteLine = defineComponent(
  (props: Props) => {
    const { attach } = useMapStage()
    const points = () => props.points.map(([lat, lon]): [number, number] => [lat, lon])
    const line = polyline(points(), {
      className: `route-line ${props.look}`,
      interactive: false,
      // Styles reach no canvas.
      renderer: svg({ padding: 0.5 }),
    })
    attach(line)

    watch(points, now => line.setLatLngs(now))
    watch(
      () => props.chosen,
      chosen => line.getElement()?.classList.toggle('is-chosen', chosen),
      { immediate: true },
    )
    onBeforeUnmount(() => line.remove())
    return () => null
  },
  {
    props: {
      points: { type: Array, required: true },
      look: { type: String, required: true },
      chosen: Boolean,
    },
  },
)
