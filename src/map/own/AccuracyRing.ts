import { circle, svg } from 'leaflet'
import { defineComponent, onBeforeUnmount, watch } from 'vue'
import { moveMarker, stopMarker } from '@/lib/moveMarker'
import { useMapStage } from '../mapStage'
import type { Stretch } from './ownMotion'

interface Props {
  stretch: Stretch
  meters: number
}

/** Within it the person is; it moves together with their point. */
export const AccuracyRing = defineComponent(
  (props: Props) => {
    const { lat, lon } = props.stretch.to
    const ring = circle([lat, lon], {
      radius: props.meters,
      className: 'own-accuracy',
      interactive: false,
      // Alone in its picture, it can move without anything else being drawn again.
      renderer: svg({ padding: 0.5 }),
    })
    useMapStage().attach(ring)
    watch(
      () => props.stretch,
      ({ to, ...motion }) => moveMarker(ring, to, motion),
    )
    watch(
      () => props.meters,
      meters => ring.setRadius(meters),
    )
    onBeforeUnmount(() => {
      stopMarker(ring)
      ring.remove()
    })
    return () => null
  },
  { props: { stretch: { type: Object, required: true }, meters: { type: Number, required: true } } },
)
