import { computed, ref } from 'vue'
import { whileInSight } from '@/lib/whileInSight'
import { appForegroundMarker } from '@/server/api/appForegroundMarker'

/**
 * Whether somebody has the page in front of them, and no longer once the scope has ended. A phone that can't say counts
 * as in use.
 */
export function useIsLooking() {
  const isInSight = ref(false)
  whileInSight(inSight => (isInSight.value = inSight))
  return computed(() => isInSight.value && appForegroundMarker.isNativeActive())
}
