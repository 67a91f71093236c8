import { computed, ref, type Ref } from 'vue'
import { localStore } from '@/lib/safeStorage'
import type { NavigationOrientation } from '@/navigation/camera/cameraRules'

const KEY = 'kivrel_navigation_orientation_v2'

/** Which side of the map is up while driving. The spare map only knows north. */
export function useMapOrientation(canTurn: Readonly<Ref<boolean>>) {
  const preferred = ref<NavigationOrientation>(localStore.read(KEY) === 'north-up' ? 'north-up' : 'course-up')
  const shown = computed(() => (canTurn.value ? preferred.value : 'north-up'))

  function toggle() {
    if (!canTurn.value) return
    preferred.value = shown.value === 'north-up' ? 'course-up' : 'north-up'
    localStore.write(KEY, preferred.value)
  }
  return { preferred, shown, toggle }
}
