import * as v from 'valibot'
import { defineContract, lenient, numeric, object } from '@/lib/defineContract'
import { codedError } from '@/lib/codedError'
import { asRecord } from '@/lib/unknown'
import { AdminArticle } from '../adminArticle'

const yes = v.fallback(v.boolean(), false)
const shown = v.fallback(v.union([v.string(), v.number()]), '')

/** A post, or a part of one, of which nobody knows whether the channel has it. */
const PublicationReview = object({
  id: v.string(),
  channel: v.picklist(['vk', 'telegram', 'max']),
  /** The community or channel that it went to. */
  destination: v.string(),
  revision: v.pipe(v.string(), v.regex(/^[\da-f]{64}$/)),
  requestId: v.pipe(v.string(), v.regex(/^[\da-f-]{36}$/)),
  /** Messages of this part that the service knows of. */
  knownIds: v.array(v.unknown()),
  generation: shown,
  part: shown,
  totalParts: shown,
  /** Sending can go on afterwards. */
  canResume: yes,
  /** Every part is known already. */
  complete: yes,
  expectedIds: lenient(v.number()),
  pollCreation: v.nullish(object({ canRecover: yes, question: v.fallback(v.string(), '') })),
})
export type PublicationReview = v.InferOutput<typeof PublicationReview>

const ReviewList = defineContract(
  'ADMIN_PUBLICATION_REVIEWS_INVALID',
  object({
    articleId: numeric,
    reviews: v.pipe(
      v.array(v.unknown()),
      v.transform(all => {
        const here = all.filter(review => asRecord(review).channel !== 'instagram')
        return { here, elsewhere: all.length - here.length }
      }),
      v.object({ here: v.array(PublicationReview), elsewhere: v.number() }),
    ),
  }),
)
/** The posts to check in the review dialog, and how many others are checked in the Instagram dialog. */
export function readDeliveriesToReview(reply: unknown, articleId: AdminArticle['id']) {
  const read = ReviewList.read(reply)
  if (read.articleId !== articleId) throw codedError('ADMIN_PUBLICATION_REVIEWS_INVALID')
  return read.reviews
}

const ReviewReply = defineContract(
  'ADMIN_PUBLICATION_REVIEW_INVALID',
  object({
    articleId: numeric,
    deliveryId: v.string(),
    state: v.picklist(['sent', 'retryable', 'cancelled']),
    article: v.nullable(AdminArticle),
  }),
)
export function readReviewReply(reply: unknown, articleId: AdminArticle['id'], deliveryId: string) {
  const read = ReviewReply.read(reply)
  const isSame = read.articleId === articleId && (read.article?.id ?? articleId) === articleId
  if (!isSame || read.deliveryId !== deliveryId) throw codedError('ADMIN_PUBLICATION_REVIEW_INVALID')
  return read
}

/** What somebody says of a review after a look at the channel. */
export interface DeliveryReviewForm {
  result: 'received' | 'not_received'
  pollId: string
  links: string
}
export const isVkPollId = (text: string) => /^[1-9]\d{0,18}$/.test(text)

export function deliveryReviewBody(review: PublicationReview, { result, pollId, links }: DeliveryReviewForm) {
  const { id: deliveryId, revision, requestId, pollCreation, complete } = review
  const about = { deliveryId, revision, requestId, confirmed: true }
  if (pollCreation) return { ...about, decision: 'poll_received', pollId, links: [] }
  if (complete || result === 'not_received')
    return { ...about, decision: complete ? 'received' : result, links: [] }
  return { ...about, decision: result, links: links.split(/\s+/).filter(Boolean) }
}
