import { computed } from 'vue'
import { articleCategoryOf } from '@/admin/articles/articleContent'
import type { Run } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { envelopeOf } from '@/server/api/replies'
import { useRefreshingLoad } from '@/shell/loading/useRefreshingLoad'
import { MOST_ARTICLES, PublishedArticlesContract } from './articleContract'
import t from './newsTexts'

const PROJECT_ARTICLES = 3

async function fetchArticles(run: Run) {
  const params = { limit: MOST_ARTICLES, view: 'dashboard' }
  return PublishedArticlesContract.read(envelopeOf(await apiService.getPublishedArticles(params, run)))
    .articles
}

/** All that is published, for its two places on the dashboard. */
export function useArticles() {
  const { content, ...list } = useRefreshingLoad(fetchArticles, (): string =>
    t(content.value ? 'refreshError' : 'loadError'),
  )
  const about = (category: string) =>
    computed(() => content.value?.filter(article => articleCategoryOf(article) === category))
  const project = about('project')
  return { ...list, news: about('news'), project: computed(() => project.value?.slice(0, PROJECT_ARTICLES)) }
}
