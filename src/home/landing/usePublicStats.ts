import { computed } from 'vue'
import { hasCode } from '@/lib/codedError'
import { useRefreshingLoad } from '@/shell/loading/useRefreshingLoad'
import { fetchPublicStats } from '../publicStats'
import t from './heroTexts'

/** The figures of the landing page. After a failure nobody knows them, until they have come again. */
export function usePublicStats() {
  const { content, state, errorTitle, load } = useRefreshingLoad(
    fetchPublicStats,
    error => t(hasCode(error, 'HOME_PUBLIC_STATS_INVALID') ? 'stats.invalid' : 'stats.loadError'),
    30_000,
  )
  return {
    stats: computed(() => (errorTitle.value ? null : content.value)),
    isLoading: computed(() => state.value === 'loading'),
    failure: errorTitle,
    load,
  }
}
