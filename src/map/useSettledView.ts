import { onScopeDispose, shallowRef, watch } from 'vue'
import { useMapStage } from './mapStage'

/** Changes whenever the map has come to rest somewhere else, and can be seen: for what depends on what is in view. */
export function useSettledView() {
  const { map, isCovered } = useMapStage()
  const view = shallowRef(map.getBounds())
  const look = () => isCovered.value || (view.value = map.getBounds())
  map.on('moveend resize', look)
  watch(isCovered, look)
  onScopeDispose(() => map.off('moveend resize', look))
  return view
}
