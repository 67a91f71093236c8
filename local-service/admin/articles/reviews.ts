import { randomBytes, randomUUID } from 'node:crypto'
import type { State } from '../../state'
import { connectionsOf } from '../channels/channel'
import type { Article } from './article'
import type { Network } from './posts'

/** A post, or a part of one, that its channel never confirmed: somebody has to look there. */
export interface PublicationReview {
  id: string
  article_id: number
  channel: Network
  destination: string
  revision: string
  requestId: string
  knownIds: number[]
  generation: number
  part: number
  totalParts: number
  canResume: boolean
  complete: boolean
  expectedIds: number
  pollCreation: { canRecover: boolean; question: string } | null
  /** What was decided, and the reply to it. */
  settled?: { decision: string; reply: object }
}

export function addReview(
  state: State,
  article: Article,
  channel: Network,
  fields: Partial<PublicationReview> = {},
) {
  const { telegram, vk, max } = connectionsOf(state)
  const destinations = { telegram: telegram.channel.title, vk: vk.group.name, max: max.channel.title }
  const before = [...state.publicationReviews.values()].filter(
    review => review.article_id === article.id && review.channel === channel,
  )
  // Whatever is sent anew leaves nothing to find out about the attempt before.
  for (const { id } of before) state.publicationReviews.delete(id)
  const review: PublicationReview = {
    id: randomUUID(),
    article_id: article.id,
    channel,
    destination: destinations[channel],
    revision: randomBytes(32).toString('hex'),
    requestId: randomUUID(),
    knownIds: [],
    generation: (before.at(-1)?.generation ?? 0) + 1,
    part: 1,
    totalParts: 1,
    canResume: true,
    complete: false,
    expectedIds: Math.max(1, article.image_urls.length + article.video_urls.length),
    pollCreation: null,
    ...fields,
  }
  state.publicationReviews.set(review.id, review)
}

/** What still has to be looked at. */
export const openReviews = ({ publicationReviews }: State, article: Article) =>
  [...publicationReviews.values()].filter(
    ({ article_id, channel, settled }) =>
      article_id === article.id && !settled && article.publication_delivery[channel]?.state === 'uncertain',
  )
