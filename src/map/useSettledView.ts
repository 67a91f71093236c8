import { onScopeDispose, shallowRef } from 'vue'
import { useMapStage } from './mapStage'

/** Changes whenever the map has come to rest somewhere else: for what depends on what is in view. */
export function useSettledView() {
  const { map } = useMapStage()
  const view = shallowRef(map.getBounds())
  const look = () => (view.value = map.getBounds())
  map.on('moveend resize', look)
  onScopeDispose(() => map.off('moveend resize', look))
  return view
}
