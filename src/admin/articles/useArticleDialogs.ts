import { computed, nextTick, shallowRef } from 'vue'
import { useToast } from '@/shell/toasts/useToast'
import { focusElement } from '@/ui/dialogFocus'
import type { InstagramDeliveryStatus } from '../instagram/adminInstagramPublicationContract'
import type { AdminArticle, ArticlePatch, PublicationDelivery } from './adminArticle'
import { bindingTexts } from './articlesTexts'
import { rowControlId } from './rowControl'
import type { ArticleList } from './useArticles'

/** The topic and Instagram dialogs that a row opens; what they change is merged into the list. */
export function useArticleDialogs({ find, put }: ArticleList) {
  /** The one that is being bound to a topic. */
  const bound = shallowRef<AdminArticle | null>(null)
  const opened = shallowRef<AdminArticle | null>(null)
  /** The one that is being prepared for Instagram, as the list knows it. */
  const previewed = computed({
    get: () => opened.value && (find(opened.value.id) ?? opened.value),
    set: article => void (opened.value = article),
  })

  function merge(changed: ArticlePatch) {
    const row = find(changed.id)
    if (row) put(row.id, { ...row, ...changed })
  }

  function updateBound(changed: ArticlePatch) {
    if (bound.value?.id !== changed.id) return
    merge(changed)
    bound.value = { ...bound.value, ...changed }
    if (previewed.value?.id === changed.id) previewed.value = null
  }
  function adopt(changed: ArticlePatch) {
    if (bound.value?.id !== changed.id) return
    updateBound(changed)
    useToast().answer('success', bindingTexts('saved'))
    void closeBinding()
  }
  async function closeBinding() {
    const article = bound.value
    bound.value = null
    await nextTick()
    // Its own button has gone: the next step is the one beside it.
    if (article?.source_key) {
      focusElement(document.getElementById(rowControlId('instagram-preview', article.id)))
    }
  }

  function keepInstagram(delivery: PublicationDelivery) {
    const row = find(previewed.value?.id ?? 0)
    if (!row) return
    merge({ id: row.id, publication_delivery: { ...row.publication_delivery, instagram: delivery } })
  }
  const approve = () => keepInstagram({ state: 'pending', requires_review: false, last_error: null })
  const follow = ({ state, requiresReview, error }: InstagramDeliveryStatus) =>
    keepInstagram({ state: state ?? '', requires_review: requiresReview, last_error: error })

  return { bound, previewed, updateBound, adopt, closeBinding, approve, follow }
}
