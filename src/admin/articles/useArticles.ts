import { ref, watch } from 'vue'
import { useLoad } from '@/shell/loading/useLoad'
import { statusText } from '../frame/adminFailures'
import { adminRequest } from '../frame/adminRequest'
import { ArticlePage, type AdminArticle } from './adminArticle'
import t from './articlesTexts'

const PAGE_SIZE = 100

export const STATUSES = ['draft', 'published', 'archived'] as const

interface Articles {
  rows: AdminArticle[]
  total: number
}

/** The articles that there are, the newest first; the list grows by pages. */
export function useArticles() {
  const status = ref<(typeof STATUSES)[number]>()
  const fits = (article: AdminArticle) => !status.value || article.status === status.value
  /** The next page is being added, in place of a list that begins anew. */
  const isGrowing = ref(false)
  /** Rows that a list which begins anew has at least, so that whoever works further down stays there. */
  let least = 0

  const {
    content: shown,
    state,
    errorTitle,
    load: start,
  } = useLoad(
    async ({ signal }): Promise<Articles> => {
      let rows = (isGrowing.value && shown.value?.rows) || []
      for (;;) {
        // What has been changed since it was loaded may stand further on now, or in none of its pages.
        const { articles, total } = await readPage(rows.filter(fits).length, signal)
        const known = new Set(rows.map(({ id }) => id))
        const further = articles.filter(({ id }) => !known.has(id))
        rows = [...rows, ...further]
        if (rows.length >= least || !further.length)
          return { rows, total: Math.max(total ?? 0, rows.filter(fits).length) }
      }
    },
    () => t('list.failedReason'),
    statusText,
  )

  async function readPage(offset: number, signal: AbortSignal) {
    const query = new URLSearchParams({ limit: String(PAGE_SIZE), offset: String(offset) })
    if (status.value) query.set('status', status.value)
    return ArticlePage.read(await adminRequest(`/articles?${query}`, { signal }))
  }

  function begin(grows: boolean, rows = 0) {
    isGrowing.value = grows
    least = rows
    return start()
  }
  const load = () => begin(false, shown.value?.rows.length)
  const loadMore = () => begin(true)

  const find = (id: AdminArticle['id']) => shown.value?.rows.find(row => row.id === id)

  /** What the service has said of an article: one that is new stands first, and null takes it away. */
  function put(id: AdminArticle['id'], now: AdminArticle | null) {
    if (!shown.value) return
    const { rows, total } = shown.value
    const before = find(id)
    const others = rows.flatMap(row => (row.id === id ? (now ?? []) : row))
    shown.value = {
      rows: before || !now ? others : [now, ...rows],
      total: total + Number(Boolean(now && fits(now))) - Number(Boolean(before && fits(before))),
    }
    // What is on its way may be older than this.
    if (state.value === 'loading') void start()
  }

  watch(status, () => begin(false))
  void load()
  return { shown, state, errorTitle, status, isGrowing, load, loadMore, find, put }
}
export type ArticleList = ReturnType<typeof useArticles>
