import { computed, ref } from 'vue'
import { listen } from '@/lib/listen'
import { appForegroundMarker } from '@/server/api/appForegroundMarker'

/** Whether somebody has the page in front of them. A phone that can't say counts as in use. */
export function useIsLooking() {
  const isVisible = ref(!document.hidden)
  listen(document, 'visibilitychange', () => (isVisible.value = !document.hidden))
  return computed(() => isVisible.value && appForegroundMarker.isNativeActive())
}
