import { computed, ref } from 'vue'
import { localStore } from '@/lib/safeStorage'

export type NavigationOrientation = 'north-up' | 'course-up'

const KEY = 'kivrel_navigation_orientation_v2'

/** Which side of the map is up while driving. The spare map only knows north. */
export function useOrientation(canTurn: () => boolean) {
  const preferred = ref<NavigationOrientation>(localStore.read(KEY) === 'north-up' ? 'north-up' : 'course-up')
  const shown = computed(() => (canTurn() ? preferred.value : 'north-up'))

  function toggle() {
    if (!canTurn()) return
    preferred.value = shown.value === 'north-up' ? 'course-up' : 'north-up'
    localStore.write(KEY, preferred.value)
  }
  return { preferred, shown, toggle }
}
