import { ref, watch } from 'vue'
import { useLoad } from '@/shell/loading/useLoad'
import { failureTextByStatus } from '../frame/adminFailures'
import { adminRequest } from '../frame/adminRequest'
import { ArticlePageContract, type AdminArticle } from './adminArticle'
import t from './articlesTexts'

const PAGE_SIZE = 100
const AROUND = 10

export const ARTICLE_STATUSES = ['draft', 'published', 'archived'] as const

type Status = (typeof ARTICLE_STATUSES)[number]

interface Articles {
  /** What they were asked for by; missing for all. */
  status?: Status
  rows: AdminArticle[]
  total: number
}

/** The articles that there are, the newest first; the list grows by pages. */
export function useArticles() {
  const status = ref<Status>()
  /** The next page is being added, in place of a list that begins anew. */
  const isGrowing = ref(false)

  const {
    content: shown,
    state,
    errorTitle,
    load: start,
  } = useLoad(
    async ({ signal }): Promise<Articles> => {
      const wanted = status.value
      const fits = fitting(wanted)
      // Those of another status are still in sight while these come, or when that has failed.
      const before = (shown.value?.status === wanted && shown.value?.rows) || []
      let rows = isGrowing.value ? before : []
      for (;;) {
        // What has been changed since it was loaded may stand further on now, or in none of its pages.
        const offset = rows.filter(fits).length
        const { articles, total } = await fetchArticlePage({ status: wanted, offset, signal })
        const known = new Set(rows.map(({ id }) => id))
        const further = articles.filter(({ id }) => !known.has(id))
        rows = [...rows, ...further]
        // Whoever works further down stays there when the list begins anew.
        if (isGrowing.value || rows.length >= before.length || !further.length)
          return { status: wanted, rows, total: Math.max(total ?? 0, rows.filter(fits).length) }
      }
    },
    () => t('list.failedReason'),
    failureTextByStatus,
  )

  function load() {
    isGrowing.value = false
    return start()
  }
  function loadMore() {
    isGrowing.value = true
    return start()
  }

  const find = (id: AdminArticle['id']) => shown.value?.rows.find(row => row.id === id)

  /** What the service says of an article now; nothing when it has moved far from its place in the list. */
  async function lookUp(id: AdminArticle['id']) {
    const { status, rows = [] } = shown.value ?? {}
    const place = rows.filter(fitting(status)).findIndex(row => row.id === id)
    const search = async (page: Page) =>
      (await fetchArticlePage(page)).articles.find(article => article.id === id)
    return (
      (await search({ status, offset: Math.max(0, place - AROUND), limit: 2 * AROUND })) ??
      // Once it is published, it isn't among the drafts any more, and may stand first.
      search({ status: 'published', offset: 0 })
    )
  }

  /** What the service has said of an article: one that is new stands first, and null takes it away. */
  function put(id: AdminArticle['id'], now: AdminArticle | null) {
    if (!shown.value) return
    const { status, rows, total } = shown.value
    const fits = fitting(status)
    const before = find(id)
    const others = rows.flatMap(row => (row.id === id ? (now ?? []) : row))
    shown.value = {
      status,
      rows: before || !now ? others : [now, ...rows],
      total: total + Number(Boolean(now && fits(now))) - Number(Boolean(before && fits(before))),
    }
    // What is on its way may be older than this.
    if (state.value === 'loading') void start()
  }

  watch(status, load)
  void load()
  return { shown, state, errorTitle, status, isGrowing, load, loadMore, find, lookUp, put }
}
export type ArticleList = ReturnType<typeof useArticles>

const fitting = (status?: Status) => (article: AdminArticle) => !status || article.status === status

interface Page {
  status?: Status
  offset: number
  limit?: number
  signal?: AbortSignal
}
export async function fetchArticlePage({ status, offset, limit = PAGE_SIZE, signal }: Page) {
  const query = new URLSearchParams({ limit: String(limit), offset: String(offset) })
  if (status) query.set('status', status)
  return ArticlePageContract.read(await adminRequest(`/articles?${query}`, { signal }))
}
