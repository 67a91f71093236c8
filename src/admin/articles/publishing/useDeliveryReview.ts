import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { keptText } from '@/lib/keptText'
import { fallbackTextOnly, useLoad } from '@/shell/loading/useLoad'
import { useToast } from '@/shell/toasts/useToast'
import { statusOf } from '@/server/api/requestErrors'
import { adminProfile } from '../../access/adminSession'
import { adminRequest } from '../../frame/adminRequest'
import type { AdminChanges } from '../../frame/useAdminChanges'
import type { AdminArticle } from '../adminArticle'
import type { ArticleList } from '../useArticles'
import {
  deliveryReviewBody,
  readDeliveriesToReview,
  readReviewReply,
  type DeliveryReviewForm,
  type PublicationReview,
} from './publicationReviews'
import t from './publishingTexts'

const nothingFound: DeliveryReviewForm = { result: 'received', pollId: '', links: '' }

/** An album has many links: they wait for whoever comes back to them. */
const linksOf = ({ id }: PublicationReview) => keptText(`adminReviewLinks:${adminProfile.value?.id}:${id}`)

/** When a channel's answer was lost, an administrator checks whether the post is there and records the result. */
export function useDeliveryReview(list: ArticleList, change: AdminChanges) {
  const toast = useToast()
  const isOpen = ref(false)
  const article = shallowRef<AdminArticle>()
  const path = () => `/articles/${article.value!.id}/publication-reviews`

  const offered = useLoad(
    async ({ signal }) => readDeliveriesToReview(await adminRequest(path(), { signal }), article.value!.id),
    () => t('actionDialog.review.failed'),
    fallbackTextOnly,
  )
  const chosenId = ref('')
  const chosen = computed(() => {
    const { here = [] } = offered.content.value ?? {}
    return here.find(({ id }) => id === chosenId.value) ?? here[0]
  })
  const finding = reactive({ ...nothingFound })
  const isConfirmed = ref(false)
  /** What has been sent is sent again just as it was, until the service refuses it. */
  const decision = shallowRef<ReturnType<typeof deliveryReviewBody> | null>(null)
  const error = ref('')

  watch(chosen, review => {
    Object.assign(finding, nothingFound, review && { links: linksOf(review).value })
    isConfirmed.value = false
  })
  watch(
    () => finding.links,
    links => chosen.value && (linksOf(chosen.value).value = links),
  )

  function open(wanted: AdminArticle) {
    if (isOpen.value || change.busy.value) return
    article.value = wanted
    isOpen.value = true
    offered.content.value = decision.value = null
    chosenId.value = error.value = ''
    void offered.load()
  }
  function close() {
    if (!change.busy.value) isOpen.value = false
  }

  async function save() {
    const [{ id }, review] = [article.value!, chosen.value!]
    error.value = ''
    const isSaved = await change.make({
      tell: text => (error.value = text),
      unclear: t('actionDialog.review.failed'),
      failed: failure => t(refusals[statusOf(failure)] ?? 'actionDialog.review.failed'),
      async send() {
        decision.value ??= deliveryReviewBody(review, finding)
        const body = decision.value
        const reply = await adminRequest(path(), { method: 'POST', body }).catch((failure: unknown) => {
          if (statusOf(failure) === 400) decision.value = null
          throw failure
        })
        const { state, article: now } = readReviewReply(reply, id, review.id)
        list.put(id, now)
        finding.links = ''
        toast.answer('success', t(`review.saved.${state}`))
      },
    })
    if (isSaved) isOpen.value = false
  }

  return {
    isOpen,
    article,
    offered,
    chosen,
    chosenId,
    finding,
    isConfirmed,
    decision,
    error,
    open,
    close,
    save,
  }
}
export type DeliveryReviewState = ReturnType<typeof useDeliveryReview>

const refusals: Record<number, 'review.invalid' | 'review.stale'> = {
  400: 'review.invalid',
  409: 'review.stale',
}
