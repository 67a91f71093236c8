/*
 * Lets holders of system_settings publish an article, delete it and settle deliveries whose
 * outcome is unknown. post and withdraw record each channel's state on the article, and a review
 * replaces an uncertain state with what somebody found. A deletion that a channel holds up stays
 * marked on the article until a later request or decision completes it.
 */
import * as v from 'valibot'
import { find, refusedByCode } from '../../refusal'
import type { Service } from '../../service'
import { connectionsOf } from '../channels/channel'
import { findUndeleted } from './article'
import { post, settle, withdraw } from './posts'
import { openReviews, type PublicationReview } from './reviews'

const flag = v.optional(v.boolean(), false)
/**
 * A force flag alone sends nothing: the matching publish flag has to be set too.
 */
const Wish = v.object({
  publishToTelegram: flag,
  publishToVK: flag,
  publishToMax: flag,
  forceTelegram: flag,
  forceVK: flag,
  forceMax: flag,
})

/**
 * Only a literal true passes as confirmed. pollId stays a string because 19 digits are more than a
 * number holds exactly.
 */
const Decision = v.object({
  deliveryId: v.string(),
  revision: v.string(),
  requestId: v.string(),
  decision: v.picklist(['received', 'not_received', 'poll_received']),
  pollId: v.optional(v.pipe(v.string(), v.regex(/^[1-9]\d{0,18}$/))),
  links: v.array(v.string()),
  confirmed: v.literal(true),
})

/** Brings articles to their channels and back. */
export function adminPublishing({ admin, state }: Service) {
  const authors = admin('system_settings')

  authors('GET', '/articles/connections', () => ({ connections: connectionsOf(state) }))

  authors('POST', '/articles/:id/publish', Wish, ({ params, input }) => {
    const article = findUndeleted(state, params.id)
    if (article.status === 'draft') {
      Object.assign(article, { status: 'published', published_at: new Date().toISOString() })
    }
    const wanted = [
      ['telegram', input.publishToTelegram, input.forceTelegram],
      ['vk', input.publishToVK, input.forceVK],
      ['max', input.publishToMax, input.forceMax],
    ] as const
    // An unwanted channel yields an empty list and drops out. A wanted one yields its pair inside
    // another list, since flatMap takes one level away. Pending is no success yet.
    const results = wanted.flatMap(([network, isWanted, isForced]) => {
      if (!isWanted) return []
      const now = post(state, article, network, isForced)
      return [[network, { success: now === 'sent', state: now }]]
    })
    return { article, publishResults: Object.fromEntries(results) }
  })

  authors('DELETE', '/articles/:id', ({ params }) => {
    const article = find(state.articles, params.id)
    article.status = 'archived'
    // Set before withdraw, so the request outlasts a channel that refuses, and a repeated one
    // keeps the first time.
    article.deletion_requested_at ??= new Date().toISOString()
    if (withdraw(state, article)) return { articleId: article.id, deleted: true }
    return { success: false, deleted: false, pendingDeletion: true, article }
  })

  authors('GET', '/articles/:id/publication-reviews', ({ params }) => {
    const article = find(state.articles, params.id)
    // Instagram has no review record here, so an uncertain delivery is only named.
    const isElsewhere = article.publication_delivery.instagram?.state === 'uncertain'
    const reviews = openReviews(state, article).map(({ article_id: _, ...review }) => review)
    return {
      articleId: article.id,
      reviews: [...reviews, ...(isElsewhere ? [{ channel: 'instagram' }] : [])],
    }
  })

  authors('POST', '/articles/:id/publication-reviews', Decision, ({ params, input }) => {
    const review = state.publicationReviews.get(input.deliveryId)
    const decision = JSON.stringify(input)
    // A repeated decision is answered first, because by now its review is closed and its article
    // may be deleted.
    if (review?.settled?.decision === decision) return review.settled.reply
    const article = find(state.articles, params.id)
    const isSame = review?.revision === input.revision && review.requestId === input.requestId
    // openReviews looks only at this article, so the id of another article's review ends in 409 as
    // well.
    if (!review || !isSame || !openReviews(state, article).includes(review)) {
      throw refusedByCode(409, 'PUBLICATION_REVIEW_CHANGED', 'Состояние изменилось')
    }
    if (!isFounded(review, input)) throw refusedByCode(400, 'PUBLICATION_REVIEW_INVALID', 'Проверьте ссылки')

    // Part 3 of 3 received makes the article sent. Part 2 of 3 leaves it retryable, or cancelled
    // when the review can't resume or deletion was requested.
    const isWhole = input.decision === 'received' && (review.complete || review.part === review.totalParts)
    const goesOn = review.canResume && !article.deletion_requested_at
    const now = isWhole ? 'sent' : goesOn ? 'retryable' : 'cancelled'
    settle(article, review.channel, now)
    // This needs the state just settled: withdraw would keep an article that is still uncertain.
    const isGone = article.deletion_requested_at && withdraw(state, article)
    // The copy keeps the stored reply as it was, whatever happens to the article later.
    const reply = {
      articleId: article.id,
      deliveryId: review.id,
      state: now,
      article: isGone ? null : structuredClone(article),
    }
    review.settled = { decision, reply }
    return reply
  })
}

/** A poll needs its id, and whatever is said to be there a link to each of its messages. */
function isFounded(review: PublicationReview, { decision, pollId, links }: v.InferOutput<typeof Decision>) {
  if (review.pollCreation) return decision === 'poll_received' && Boolean(pollId)
  if (decision === 'not_received' || review.complete) return !links.length
  // Without queries and fragments one message can't pass as two. If two ids are expected, the same
  // link twice makes a set of one and fails.
  const isPlain = (link: string) => /^https:\/\/[^?#\s]+$/.test(link)
  return decision === 'received' && links.every(isPlain) && new Set(links).size === review.expectedIds
}
