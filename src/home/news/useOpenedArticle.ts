import { ref, shallowRef, watch } from 'vue'
import { useRoute } from 'vue-router'
import { useLatest } from '@/lib/useLatest'
import { apiService } from '@/server/api/apiService'
import { useToast } from '@/shell/toasts/useToast'
import { parseArticleId, readLinkedArticle, type Article } from './articleContract'
import t from './newsTexts'

/** The article that somebody reads: chosen on the page, or named in its address (`?article=12`). */
export function useOpenedArticle() {
  const route = useRoute()
  const toast = useToast()
  const visit = useLatest()
  /** Still there while the viewer leaves. */
  const article = shallowRef<Article>()
  const isOpen = ref(false)

  function open(chosen: Article) {
    visit.end()
    article.value = chosen
    isOpen.value = true
  }
  function close() {
    visit.end()
    isOpen.value = false
  }

  async function openLinked(value: unknown) {
    const run = visit.start()
    const id = parseArticleId(value)
    if (!id) return
    try {
      const linked = readLinkedArticle(await apiService.getArticle(id, run))
      if (linked.id !== id) throw new Error(`The service sent article ${linked.id} in place of ${id}`)
      if (run.current) open(linked)
    } catch {
      if (run.current) toast.error(t('articleUnavailable'))
    }
  }
  watch(() => route.query.article, openLinked, { immediate: true })

  return { article, isOpen, open, close }
}
