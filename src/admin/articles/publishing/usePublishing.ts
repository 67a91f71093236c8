import * as v from 'valibot'
import { useToast } from '@/shell/toasts/useToast'
import { statusOf } from '@/server/api/requestErrors'
import { adminProfile } from '../../access/adminSession'
import { failureTextByStatus } from '../../frame/adminFailures'
import { adminRequest } from '../../frame/adminRequest'
import { createRetryableAttempts } from '../../frame/createRetryableAttempts'
import frameTexts from '../../frame/frameTexts'
import { useAdminChanges } from '../../frame/useAdminChanges'
import type { AdminArticle } from '../adminArticle'
import type { ArticleForm } from '../editor/articleForm'
import { rowControlId } from '../rowControl'
import type { ArticleList } from '../useArticles'
import { titleOf } from '../articleTitle'
import { channelLabel, isUnderWay, undeliveredText } from './deliveryWords'
import { assertArticleDeleted, readArticlePendingDeletion, readPublication } from './publicationReplies'
import t from './publishingTexts'
import { reportPublishOutcome, reportRepublishOutcome } from './reportPublishOutcome'
import { useConnections } from './useConnections'
import { useDeliveryReview } from './useDeliveryReview'

/** The service answers once the channels have. */
const SECONDS = 180

const nowhere = {
  publishToTelegram: false,
  publishToVK: false,
  forceTelegram: false,
  forceVK: false,
  publishToMax: false,
  forceMax: false,
}
const onceMore = {
  telegram: { ...nowhere, publishToTelegram: true, forceTelegram: true },
  vk: { ...nowhere, publishToVK: true, forceVK: true },
  max: { ...nowhere, publishToMax: true, forceMax: true },
}

/** A channel posts whatever it is sent by force: whoever has had no answer looks there before the next time. */
const republications = createRetryableAttempts(
  'adminRepublications',
  v.object({ article: v.number(), channel: v.string() }),
)

/** Somebody else may be deleting the article: "already done" would sound as if it had been published. */
const refusalText = (failure: unknown, fallback: string) =>
  statusOf(failure) === 409 ? frameTexts('outdated') : failureTextByStatus(failure, fallback)

/** Brings articles to the site and to the channels, and back. */
export function usePublishing(list: ArticleList) {
  const toast = useToast()
  const adminId = adminProfile.value!.id
  const change = useAdminChanges(list)
  const connections = useConnections(() => t('connections.failedReason'), failureTextByStatus)
  void connections.load()
  const reviewing = useDeliveryReview(list, change)

  const question = (type: 'publish' | 'republish' | 'delete', article: AdminArticle, channel = '') => ({
    eyebrow: t(`actionDialog.${type}.eyebrow`),
    title: t(`actionDialog.${type}.title`),
    text: t(`actionDialog.${type}.description`, { article: titleOf(article), channel }),
    action: t(`actionDialog.${type}.confirm`),
    busyText: t(`actionDialog.${type}.pending`),
    tone: 'warning' as const,
    failed: (failure: unknown) => refusalText(failure, t(`actionDialog.${type}.failed`)),
  })

  /** How many articles are on the site stands with the channels. */
  function put(id: AdminArticle['id'], now: AdminArticle | null) {
    list.put(id, now)
    void connections.load()
  }

  async function send(id: AdminArticle['id'], body: object, key?: string) {
    const reply = await adminRequest(`/articles/${id}/publish`, {
      method: 'POST',
      body,
      key,
      seconds: SECONDS,
    })
    const { article, publishResults } = readPublication(reply, id)
    put(id, article)
    return publishResults
  }

  const publish = (article: AdminArticle) =>
    change.ask({
      ...question('publish', article),
      unclear: t('delivery.review'),
      // Its own button goes with the draft.
      returnFocusId: rowControlId('republish-telegram', article.id),
      async send() {
        const body = { publishToTelegram: true, publishToVK: true, forceTelegram: false, forceVK: false }
        reportPublishOutcome(await send(article.id, body))
      },
    })

  function republish(article: AdminArticle, channel: keyof typeof onceMore) {
    const { state } = article.publication_delivery[channel] ?? {}
    if (isUnderWay(state)) {
      // A channel that answers late would get a second post; it may have answered by now.
      toast.answer('info', undeliveredText(channel, state))
      return void list.load()
    }
    const republication = { article: article.id, channel }
    change.ask({
      ...question('republish', article, channelLabel(channel)),
      tick: republications.at(republication, adminId).isOpen ? t('actionDialog.republish.looked') : undefined,
      unclear: t('delivery.review'),
      async send(key) {
        const deliver = () => send(article.id, onceMore[channel], key)
        reportRepublishOutcome(await republications.send(republication, adminId, deliver, key), channel)
      },
    })
  }

  function remove(article: AdminArticle) {
    const isOnInstagram = ['sent', 'uncertain'].includes(article.publication_delivery.instagram?.state ?? '')
    const asked = question('delete', article)
    if (isOnInstagram) asked.text += ` ${t('actionDialog.delete.instagram')}`
    change.ask({
      ...asked,
      kind: 'danger',
      unclear: t('actionDialog.delete.failed'),
      failed: failure =>
        readArticlePendingDeletion(failure, article.id)
          ? t('deletion.pending')
          : refusalText(failure, t('actionDialog.delete.failed')),
      async send() {
        const options = { method: 'DELETE', seconds: SECONDS } as const
        const reply = await adminRequest(`/articles/${article.id}`, options).catch((failure: unknown) => {
          const hidden = readArticlePendingDeletion(failure, article.id)
          if (hidden) put(article.id, hidden)
          // An earlier attempt whose answer was lost has deleted it, or somebody else has.
          if (statusOf(failure) === 404) return {}
          throw failure
        })
        assertArticleDeleted(reply, article.id)
        put(article.id, null)
        toast.answer('success', t('actionDialog.delete.success'))
      },
    })
  }

  /** For the editor, which creates the article and says why it can't: whether it exists now, published or as a draft. */
  async function createAndPublish(
    create: () => Promise<AdminArticle>,
    to: ArticleForm['to'],
    tell?: (text: string) => void,
  ): Promise<boolean> {
    let draft: AdminArticle | undefined
    await change.make({
      failed: failure => failureTextByStatus(failure, t('outcome.publishFailed')),
      unclear: t('outcome.publishFailed'),
      tell,
      send: async () => (draft = await create()),
    })
    if (!draft) return false

    const { id } = draft
    const { publishToMax, ...others } = to
    const isMaxOn = connections.content.value?.max?.enabled
    await change.make({
      failed: () => t('outcome.savedDraftPublishFailed'),
      unclear: t('delivery.review'),
      tell: text => toast.answer('warning', text),
      async send() {
        reportPublishOutcome(await send(id, isMaxOn ? { ...others, publishToMax } : others))
      },
    })
    return true
  }

  return {
    change,
    connections,
    reviewing,
    publish,
    republish,
    remove,
    review: reviewing.open,
    createAndPublish,
  }
}
export type PublishingState = ReturnType<typeof usePublishing>
