import { computed, type Ref } from 'vue'
import { useMapStage } from './mapStage'
import { findCovered, thinOut, type PlacedEntry } from './thinOut'
import { useSettledView } from './useSettledView'

/** What of a layer is drawn in full where the map is now, and what only as points. The chosen one always is in full. */
export function useThinnedMarkers<Entry extends PlacedEntry>(
  entries: Readonly<Ref<readonly Entry[]>>,
  chosen: () => string | null | undefined,
) {
  const { map } = useMapStage()
  const view = useSettledView()
  return computed(() => {
    void view.value
    const drawn = thinOut(entries.value, map, chosen())
    return { ...drawn, covered: findCovered(drawn.full, map, chosen()) }
  })
}
