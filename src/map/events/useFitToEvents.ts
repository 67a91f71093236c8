import { latLngBounds } from 'leaflet'
import { onScopeDispose, watch } from 'vue'
import type { LatLon } from '@/lib/parseLatLon'
import { useMapStage } from '../mapStage'
import { measureCoveredHeights } from '../measureCoveredHeights'

/** What a sign covers above its place, below it and on each side. */
const [ABOVE, BELOW, BESIDE] = [64, 16, 36]
const KEYS = 60
const CLOSEST = 14

/** Shows all events to visitors, who have no place of their own on the map, until they have chosen a view. */
export function useFitToEvents(events: () => readonly { place: LatLon }[]) {
  const { map, signedIn, isViewChosen } = useMapStage()

  function show() {
    if (signedIn.value || isViewChosen() || !events().length) return
    const { above, below } = measureCoveredHeights(map.getContainer())
    // They stand on the right; above a sheet there is only the one that closes it, on the left.
    const [left, right] = below ? [KEYS, 0] : [0, KEYS]
    map.fitBounds(latLngBounds(events().map(({ place: { lat, lon } }) => [lat, lon])), {
      paddingTopLeft: [BESIDE + left, above + ABOVE],
      paddingBottomRight: [BESIDE + right, below + BELOW],
      maxZoom: CLOSEST,
      animate: false,
      // It is nobody's choice, and isn't kept.
      pan: { noMoveStart: true },
    })
  }
  watch(events, show)
  map.on('resize', show)
  onScopeDispose(() => map.off('resize', show))
}
