import { latLng, polyline, svg, type LatLngExpression } from 'leaflet'
import { defineComponent, onBeforeUnmount, watch } from 'vue'
import { moveMarker, stopMarker } from '@/lib/moveMarker'
import type { LatLon } from '@/lib/parseLatLon'
import { useMapStage } from '../mapStage'
import type { Stretch } from '../own/ownMotion'

interface Props {
  /** The drive of the helper, with whose marker this end of the line moves. */
  stretch: Stretch
  to: LatLon
}

/** Joins a helper to whom they drive to. */
export const DriveLine = defineComponent(
  (props: Props) => {
    const { map, attach, isFlying } = useMapStage()
    const line = polyline([], {
      className: 'drive-line',
      interactive: false,
      // Alone in its picture, it can move without anything else being drawn again.
      renderer: svg({ padding: 0.5 }),
    })
    const end = ({ lat, lon }: LatLon) => {
      let place = latLng(lat, lon)
      return {
        getLatLng: () => place,
        setLatLng(to: LatLngExpression) {
          place = latLng(to)
          draw()
        },
      }
    }
    const ends = [end(props.stretch.to), end(props.to)] as const
    /** A picture that is just being flown past can't be drawn in. */
    const draw = () => isFlying() || line.setLatLngs(ends.map(({ getLatLng }) => getLatLng()))
    draw()
    attach(line)
    map.on('moveend', draw)

    watch(
      () => props.stretch,
      ({ to, ...motion }) => moveMarker(ends[0], to, motion),
    )
    watch(
      () => props.to,
      to => moveMarker(ends[1], to, { ms: 500 }),
    )
    onBeforeUnmount(() => {
      map.off('moveend', draw)
      ends.forEach(stopMarker)
      line.remove()
    })
    return () => null
  },
  { props: { stretch: { type: Object, required: true }, to: { type: Object, required: true } } },
)
