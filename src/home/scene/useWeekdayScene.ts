import { computed, onScopeDispose, shallowRef } from 'vue'
import { listen } from '@/lib/listen'
import { onReturn } from '@/shell/root/onReturn'
import { useDarkMode } from '@/shell/theme/useDarkMode'
import { scenePictures, weekdaySceneKey } from './weekdayScenes'

/** The scene of today, also for whoever leaves the page open over midnight or lets the device sleep. */
export function useWeekdayScene(now = () => new Date()) {
  const { isDark } = useDarkMode()
  const today = shallowRef(now())
  let midnight: ReturnType<typeof setTimeout>

  function refresh() {
    today.value = now()
    clearTimeout(midnight)
    midnight = setTimeout(refresh, untilTomorrow(today.value))
  }
  refresh()
  onReturn(refresh)
  listen(window, 'pageshow', refresh)
  onScopeDispose(() => clearTimeout(midnight))

  const key = computed(() => weekdaySceneKey(today.value, isDark.value))
  return { key, isDark, scene: computed(() => scenePictures(key.value)) }
}

/** A little past midnight, for clocks that fire early. */
function untilTomorrow(date: Date) {
  const wait = new Date(date).setHours(24, 0, 0, 100) - date.getTime()
  return Number.isNaN(wait) ? 60_000 : Math.max(wait, 100)
}
