import { computed, ref, shallowRef, watch } from 'vue'
import { hasCode } from '@/lib/codedError'
import { useFeed } from '@/shell/loading/useFeed'
import { fetchPublicStats, type PublicStats } from '../publicStats'
import t from './heroTexts'

/** The figures of the landing page. After a failure nobody knows them, until they have come again. */
export function usePublicStats() {
  const { content, state, errorTitle, load } = useFeed(
    fetchPublicStats,
    error => t(hasCode(error, 'HOME_PUBLIC_STATS_INVALID') ? 'stats.invalid' : 'stats.loadError'),
    30_000,
  )
  const stats = shallowRef<PublicStats | null>(null)
  const failure = ref('')
  watch(state, state => {
    if (state === 'loading') return
    stats.value = state === 'ready' ? content.value : null
    failure.value = state === 'error' ? errorTitle.value : ''
  })
  return { stats, isLoading: computed(() => state.value === 'loading'), failure, load }
}
