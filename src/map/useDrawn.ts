import { computed, type Ref } from 'vue'
import { useMapStage } from './mapStage'
import { thinOut, type Marked } from './thinOut'
import { useSettledView } from './useSettledView'

/** What of a layer is drawn in full where the map is now, and what only as points. The chosen one always is in full. */
export function useDrawn<Entry extends Marked>(
  entries: Readonly<Ref<readonly Entry[]>>,
  chosen: () => string | null | undefined,
  /** Of its markers, in pixels. */
  width?: number,
) {
  const { map } = useMapStage()
  const view = useSettledView()
  return computed(() => (view.value, thinOut(entries.value, map, chosen(), width)))
}
