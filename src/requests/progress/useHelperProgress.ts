import * as v from 'valibot'
import { onScopeDispose, ref, shallowRef, watch } from 'vue'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { isCancellationError } from '@/server/api/requestErrors'
import { useSocketEvents } from '@/server/live/useSocketEvents'
import { logger } from '@/server/logger'
import type { HelperLevel } from './helperLevels'
import { HelperProgressReply, LevelUp, type HelperProgressSnapshot } from './progressContract'

const NOTICE_MS = 5000

/** The progress of a helper, by default of whoever is signed in, and the news of a new level. */
export function useHelperProgress(getUserId: () => string | null) {
  const progress = shallowRef<HelperProgressSnapshot | null>(null)
  const state = ref<'loading' | 'ready' | 'error'>('loading')
  const isNoticeOpen = ref(false)
  const newLevel = ref<HelperLevel>('novice')
  const loading = useLatest()
  let timer: ReturnType<typeof setTimeout> | undefined

  async function loadProgress() {
    const run = loading.start()
    state.value = 'loading'
    try {
      const reply = await apiService.getHelperProgress(getUserId(), { signal: run.signal })
      if (!run.current) return
      progress.value = HelperProgressReply.read(reply).data
      state.value = 'ready'
    } catch (error) {
      if (!run.current || isCancellationError(error)) return
      logger.warn('The helper’s progress could not be loaded', error)
      state.value = 'error'
    }
  }

  function celebrate(event: unknown) {
    const { success, output } = v.safeParse(LevelUp, event)
    const userId = getUserId()
    if (!success || (userId && output.user_id !== userId)) return
    newLevel.value = output.new_level
    isNoticeOpen.value = true
    clearTimeout(timer)
    timer = setTimeout(dismiss, NOTICE_MS)
    void loadProgress()
  }
  function dismiss() {
    clearTimeout(timer)
    isNoticeOpen.value = false
  }

  useSocketEvents({ 'gamification:level_up': celebrate })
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

  return { progress, state, loadProgress, isNoticeOpen, newLevel, dismiss }
}
