/*
 * Serves the endpoints by which a super admin takes an article to Instagram. A preview turns the
 * wish into a version and keeps it in state.instagramPreviews under a token; approval exchanges
 * that token for the article’s delivery; publish, verify and cancel then act on this delivery, and
 * statusOf reports how it stands. A version is bound to the article’s text and media at
 * preparation, so a changed article has to be prepared anew. Pause and daily limit live in
 * state.config.instagram and are guarded by a revision.
 */
import { randomUUID } from 'node:crypto'
import * as v from 'valibot'
import { refusedByCode } from '../../refusal'
import type { Service } from '../../service'
import type { Article } from '../articles/article'
import {
  advance,
  approve,
  deliveryOf,
  isOut,
  isStale,
  permalinkOf,
  send,
  sentToday,
  shared,
  statusOf,
  type InstagramDelivery,
} from './deliveries'
import { correctionOf, makeVersion, previewOf, signed, sourceOf } from './versions'

/**
 * The object schema drops keys it doesn’t list, so a client may send back the whole reply of
 * controls(): used or remaining never reach the config, and runtimeEnabled can’t be changed this
 * way. The maximum of 20 is repeated as maxDailyLimit below; keep the two equal.
 */
const Controls = v.object({
  revision: v.string(),
  paused: v.boolean(),
  dailyLimit: v.pipe(v.number(), v.integer(), v.minValue(1), v.maxValue(20)),
  projectAiEnabled: v.optional(v.boolean()),
  newsAiEnabled: v.optional(v.boolean()),
  projectVideoAiEnabled: v.optional(v.boolean()),
})
/**
 * Checks the shape only. Whether the media belong to the article and their number suits the kind
 * is decided in makeVersion.
 */
const Wish = v.object({
  kind: v.picklist(['IMAGE', 'CAROUSEL', 'REELS', 'STORIES']),
  mediaType: v.optional(v.picklist(['IMAGE', 'VIDEO'])),
  caption: v.string(),
  isAiGenerated: v.boolean(),
  mediaUrls: v.pipe(v.array(v.string()), v.maxLength(10)),
  correctionOf: v.optional(v.string()),
})

const keptMs = 15 * 60_000
const accountId = '17841400000000001'

/**
 * The reason becomes the end of the code: “PAUSED” is sent as INSTAGRAM_PUBLICATION_PAUSED with
 * status 409.
 */
const refused = (reason: string, message: string) =>
  refusedByCode(409, `INSTAGRAM_PUBLICATION_${reason}`, message)
/**
 * Used wherever the version that the caller names, or the article behind it, no longer matches
 * what is stored.
 */
const changed = () => refused('PREVIEW_CHANGED', 'Статья изменилась после подготовки')

/** The project’s account at Instagram: what is prepared, approved and published there. */
export function adminInstagram(service: Service) {
  const { admin, state, settings } = service
  const owners = admin('super_admin')
  const root = '/admin/integrations/instagram'

  function articleOf({ id }: Record<string, string>): Article {
    const article = state.articles.get(id ?? '')
    if (article) return article
    throw refusedByCode(404, 'INSTAGRAM_PUBLICATION_ARTICLE_NOT_FOUND', 'Статьи больше нет')
  }
  /** The approved version that somebody has before them. */
  function deliveryFor(article: Article, { previewId }: { previewId: string }) {
    // Without a delivery the left side is undefined, which equals no string, so this refuses an
    // article that was never approved as well.
    const delivery = deliveryOf(state, article)
    if (delivery?.version.previewId !== previewId) throw changed()
    return delivery
  }
  const approvedOf = ({ version, approvedAt }: InstagramDelivery) => ({
    ...previewOf(version, settings),
    approvedAt,
  })

  function controls() {
    const { instagram } = state.config
    // Counted from the deliveries at each call. The remainder stops at zero: after five
    // publications a limit lowered to three gives 0, not -2.
    const used = sentToday(state).length
    return {
      ...instagram,
      used,
      remaining: Math.max(0, instagram.dailyLimit - used),
      maxDailyLimit: 20,
      windowHours: 24,
    }
  }

  owners('GET', `${root}/publications`, controls)

  owners('PUT', `${root}/publications`, Controls, ({ input }) => {
    const { instagram } = state.config
    // Two administrators may have loaded the same revision. The first save replaces it, so the
    // second is refused instead of silently undoing the first.
    if (input.revision !== instagram.revision) throw refused('CONFLICT', 'Параметры уже изменились')
    // The new revision has to come last, as input carries the old one and would otherwise
    // overwrite it.
    Object.assign(instagram, input, { revision: randomUUID() })
    return controls()
  })

  // Fixed figures that don’t move with the deliveries; the project’s own count is in controls().
  owners('GET', `${root}/publications/quota`, () => ({
    accountId,
    used: 2,
    total: 50,
    remaining: 48,
    windowSeconds: 24 * 60 * 60,
    checkedAt: new Date().toISOString(),
  }))

  owners('GET', `${root}/articles/:id/preview`, ({ params }) => {
    const article = articleOf(params)
    const { state: step, stale, deliveryId } = statusOf(service, article)
    const delivery = deliveryOf(state, article)
    // A correction is offered only for a single picture that failed, while the article is
    // unchanged. A version that is itself a correction gets no further one.
    const canCorrect =
      step === 'retryable' && !stale && delivery?.version.kind === 'IMAGE' && !delivery.version.correction
    return {
      ...shared(state),
      stale,
      state: step,
      approved: delivery ? approvedOf(delivery) : null,
      correctionAvailable: canCorrect ? { predecessorId: deliveryId } : null,
    }
  })

  owners('POST', `${root}/articles/:id/preview`, Wish, ({ params, input }) => {
    const article = articleOf(params)
    const before = deliveryOf(state, article)
    const version = makeVersion(state, article, input)
    // The correction must name the article’s present delivery, and that must still be retryable; a
    // delivery replaced or sent in the meantime can’t be corrected.
    if (input.correctionOf) {
      if (before?.id !== input.correctionOf || before.state !== 'retryable') throw changed()
      version.correction = correctionOf(before.id, before.version)
    }
    const expiresAt = Date.now() + keptMs
    const previewToken = signed(version.previewId)
    // The article’s delivery isn’t touched yet. Every preparation gets its own entry, so an
    // earlier token remains usable until its own time runs out.
    state.instagramPreviews.set(previewToken, { article_id: article.id, version, expiresAt })
    return { ...shared(state), previewToken, preview: { ...previewOf(version, settings), expiresAt } }
  })

  owners('POST', `${root}/articles/:id/approve`, v.object({ previewToken: v.string() }), call => {
    const article = articleOf(call.params)
    const prepared = state.instagramPreviews.get(call.input.previewToken)
    // A token prepared at 12:00 works until just before 12:15; at that very moment it counts as
    // expired.
    if (!prepared || prepared.expiresAt <= Date.now()) {
      throw refused('PREVIEW_EXPIRED', 'Предпросмотр истёк')
    }
    const { article_id, version } = prepared
    // The token comes from the caller, so it is also checked that it was made for this article and
    // that the article still has the same source.
    if (article_id !== article.id || version.source !== sourceOf(article)) throw changed()
    const before = deliveryOf(state, article)
    // The client may repeat an approval whose reply was lost. The same previewId then yields the
    // existing delivery, even if it has been sent since.
    const isSame = before?.version.previewId === version.previewId
    // A delivery that is out can’t be replaced by another version, or the article could be posted
    // twice. Any other earlier delivery gives way to the new approval.
    if (before && !isSame && isOut(before)) throw refused('DUPLICATE', 'Эта статья уже опубликована')
    const delivery = isSame ? before : approve(state, article, version)
    return { ...shared(state), state: delivery.state, approved: approvedOf(delivery) }
  })

  owners('GET', `${root}/articles/:id/publication`, ({ params }) => statusOf(service, articleOf(params)))

  // Refuses by the first reason that applies, so the order decides which code the client sees. The
  // delivery itself is left out of the count, so that a retry isn’t blocked by its own earlier
  // attempt: with a limit of 3, two others let it through and three don’t.
  function checkMayPublish(article: Article, delivery: InstagramDelivery) {
    const { runtimeEnabled, paused, dailyLimit } = state.config.instagram
    const others = sentToday(state).filter(other => other !== delivery)
    if (!runtimeEnabled) throw refused('DISABLED', 'Отправка отключена')
    if (!state.channels.get('instagram')?.connected)
      throw refused('ACCOUNT_CHANGED', 'Instagram не подключён')
    if (paused) throw refused('PAUSED', 'Публикации приостановлены')
    if (others.length >= dailyLimit) throw refused('LIMIT', 'Лимит публикаций исчерпан')
    if (isStale(article, delivery) || delivery.state === 'cancelled') throw changed()
  }

  owners('POST', `${root}/articles/:id/publish`, v.object({ previewId: v.string() }), call => {
    const article = articleOf(call.params)
    const delivery = deliveryFor(article, call.input)
    // Must be read before send, which may change the state. A repeated publish is answered from
    // the present state, without another attempt and without regard to pause or limit.
    const skipped = isOut(delivery)
    if (!skipped) {
      checkMayPublish(article, delivery)
      send(state, delivery)
    }
    // Read after sending, so the reply carries the outcome of this very attempt.
    const { runtimeEnabled, state: step, error, requiresReview, ...post } = statusOf(service, article)
    const told = { runtimeEnabled, state: step }
    // An uncertain outcome requires a review and is therefore not retryable; a retryable one is
    // the reverse.
    if (step !== 'sent') return { ...told, success: false, error, requiresReview, retryable: !requiresReview }
    const { mediaId, verified, permalink, kind, mediaType } = post
    return { ...told, mediaId, verified, permalink, skipped, kind, mediaType }
  })

  owners('POST', `${root}/articles/:id/publication/verify`, ({ params }) => {
    const article = articleOf(params)
    const delivery = deliveryOf(state, article)
    if (delivery?.state !== 'sent') throw refused('RECEIPT_UNCONFIRMED', 'Публикация не подтверждена')
    // Stored in the delivery, so that later status replies show the publication as verified too.
    advance(state, delivery, { verified: true })
    const { kind, mediaType } = delivery.version
    return {
      articleId: article.id,
      deliveryId: delivery.id,
      accountId,
      state: delivery.state,
      mediaId: delivery.mediaId,
      verified: true,
      permalink: permalinkOf(delivery, settings),
      publishedAt: delivery.publishedAt,
      checkedAt: new Date().toISOString(),
      kind,
      mediaType,
    }
  })

  const Cancelled = v.object({ previewId: v.string(), deliveryId: v.string() })
  owners('POST', `${root}/articles/:id/publication/cancel`, Cancelled, ({ params, input }) => {
    const article = articleOf(params)
    const delivery = deliveryFor(article, input)
    // The previewId alone isn’t enough: the caller must also name the delivery that exists now.
    if (delivery.id !== input.deliveryId) throw changed()
    if (isOut(delivery)) throw refused('CANCELLATION_UNSAFE', 'Отправка уже могла состояться')
    // Must be read before advance sets the state. The first cancellation answers false, a repeated
    // one true, and both succeed.
    const duplicate = delivery.state === 'cancelled'
    advance(state, delivery, { state: 'cancelled', error: 'INSTAGRAM_PUBLICATION_CANCELLED' })
    return { articleId: article.id, ...input, state: delivery.state, duplicate }
  })

  owners('GET', `${root}/articles/:id/publication/container`, ({ params }) => {
    const delivery = deliveryOf(state, articleOf(params))
    // There is no container before the first attempt, and its id is derived from the time of that
    // attempt.
    if (!delivery?.triedAt) throw refused('CONTAINER_UNAVAILABLE', 'Медиа ещё не подготовлено')
    return {
      accountId,
      containerId: String(delivery.triedAt),
      status: containers[delivery.state] ?? 'FINISHED',
      checkedAt: new Date().toISOString(),
    }
  })
}

/** How far Instagram is with the medium of a delivery. */
const containers: Partial<Record<InstagramDelivery['state'], string>> = {
  preparing: 'IN_PROGRESS',
  sent: 'PUBLISHED',
  retryable: 'ERROR',
}
