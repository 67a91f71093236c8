import * as v from 'valibot'
import { onScopeDispose, ref, watch } from 'vue'
import { apiService } from '@/server/api/apiService'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import type { HelperLevel } from './helperLevels'
import { useLoad } from '@/shell/loading/useLoad'
import { LevelUp, readHelperProgress } from './progressContract'

const NOTICE_MS = 5000

/** The progress of a helper, by default of whoever is signed in, and the news of a new level. */
export function useHelperLevelProgress(getUserId: () => string | null) {
  const {
    content: progress,
    state,
    errorTitle,
    load: loadProgress,
  } = useLoad(async ({ signal }) => {
    const reply = await apiService.getHelperProgress(getUserId(), { signal })
    return readHelperProgress(reply)
  })
  const newLevel = ref<HelperLevel | null>(null)
  let timer: ReturnType<typeof setTimeout> | undefined

  function celebrate(event: unknown) {
    const { success, output } = v.safeParse(LevelUp, event)
    const userId = getUserId()
    if (!success || (userId && output.user_id !== userId)) return
    newLevel.value = output.new_level
    clearTimeout(timer)
    timer = setTimeout(dismiss, NOTICE_MS)
    void loadProgress()
  }
  function dismiss() {
    clearTimeout(timer)
    newLevel.value = null
  }

  useSocketEvents({
    'gamification:level_up': celebrate,
    'helpRequest:completed': loadProgress,
    'socket:connected': loadProgress,
  })
  watch(
    getUserId,
    () => {
      dismiss()
      progress.value = null
      void loadProgress()
    },
    { immediate: true },
  )
  onScopeDispose(dismiss)

  return { progress, state, errorTitle, loadProgress, newLevel, dismiss }
}
