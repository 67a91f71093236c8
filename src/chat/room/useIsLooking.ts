import { computed, ref } from 'vue'
import { watchPageVisibility } from '@/lib/watchPageVisibility'
import { appForegroundMarker } from '@/server/api/appForegroundMarker'

/**
 * Whether somebody has the page in front of them, and no longer once the scope has ended. A phone that can't say counts
 * as in use.
 */
export function useIsLooking() {
  const isInSight = ref(false)
  watchPageVisibility(inSight => (isInSight.value = inSight))
  return computed(() => isInSight.value && appForegroundMarker.isNativeActive())
}
