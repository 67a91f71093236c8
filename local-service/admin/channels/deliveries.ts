import { randomInt, randomUUID } from 'node:crypto'
import type { InstagramDeliveryState } from '../../../src/admin/instagram/adminInstagramPublicationContract'
import type { Service } from '../../service'
import type { State } from '../../state'
import type { Article } from '../articles/article'
import type { Channel } from './channel'
import { makeVersion, sourceOf, type InstagramVersion, type PreparedVersion } from './versions'

/** An approved version, on its way to Instagram. */
export interface InstagramDelivery {
  id: string
  article_id: number
  version: InstagramVersion
  approvedAt: number
  state: InstagramDeliveryState
  attempts: number
  error: string | null
  triedAt: number
  /** Its post, once there is one. */
  mediaId: string | null
  publishedAt: string | null
  verified: boolean
}

/** How much may go out, and what the service may publish by itself. */
export interface InstagramControls {
  revision: string
  /** Only tests turn it off. */
  runtimeEnabled: boolean
  paused: boolean
  dailyLimit: number
  projectAiEnabled: boolean
  newsAiEnabled: boolean
  projectVideoAiEnabled: boolean
}

export const emptyInstagram = () => ({
  /** By the token that approves them. */
  instagramPreviews: new Map<string, PreparedVersion>(),
  /** The newest one of an article counts. */
  instagramDeliveries: new Map<string, InstagramDelivery>(),
})

export const newInstagramControls = (): InstagramControls => ({
  revision: 'none',
  runtimeEnabled: true,
  paused: false,
  dailyLimit: 5,
  projectAiEnabled: false,
  newsAiEnabled: false,
  projectVideoAiEnabled: false,
})

export const deliveryOf = (state: State, article: Article) =>
  [...state.instagramDeliveries.values()].findLast(({ article_id }) => article_id === article.id)

/** Changes a delivery, and what the list of articles says of it. */
export function advance(state: State, delivery: InstagramDelivery, changes: Partial<InstagramDelivery>) {
  Object.assign(delivery, changes)
  const article = state.articles.get(String(delivery.article_id))
  if (!article) return
  article.publication_delivery.instagram = {
    state: delivery.state,
    requires_review: isUnsettled(delivery),
    last_error: delivery.error,
  }
}

/** What is approved takes the place of what was approved before. */
export function approve(state: State, article: Article, version: InstagramVersion): InstagramDelivery {
  const before = deliveryOf(state, article)
  if (before) advance(state, before, { state: 'cancelled' })
  const delivery: InstagramDelivery = {
    id: randomUUID(),
    article_id: article.id,
    version,
    approvedAt: Date.now(),
    state: 'pending',
    attempts: 0,
    error: null,
    triedAt: 0,
    mediaId: null,
    publishedAt: null,
    verified: false,
  }
  state.instagramDeliveries.set(delivery.id, delivery)
  advance(state, delivery, {})
  return delivery
}

const outcomes: Record<Channel['outcome'], Pick<InstagramDelivery, 'state' | 'error'>> = {
  sent: { state: 'sent', error: null },
  retryable: { state: 'retryable', error: 'INSTAGRAM_PROVIDER_REJECTED' },
  pending: { state: 'preparing', error: 'INSTAGRAM_MEDIA_PROCESSING' },
  uncertain: { state: 'uncertain', error: 'INSTAGRAM_PUBLICATION_RECEIPT_UNCONFIRMED' },
}

/** Gives a delivery the outcome that the channel has just now. */
function settle(state: State, delivery: InstagramDelivery) {
  const outcome = outcomes[state.channels.get('instagram')?.outcome ?? 'uncertain']
  const post = outcome.state === 'sent' && {
    mediaId: String(randomInt(2 ** 47, 2 ** 48 - 1)),
    publishedAt: new Date().toISOString(),
  }
  advance(state, delivery, { ...outcome, ...post })
}

export function send(state: State, delivery: InstagramDelivery) {
  advance(state, delivery, { attempts: delivery.attempts + 1, triedAt: Date.now() })
  settle(state, delivery)
}

/** Nobody knows yet what has become of it. */
const isUnsettled = ({ state }: InstagramDelivery) => state === 'dispatching' || state === 'uncertain'
/** It is out, or may be. */
export const isOut = (delivery: InstagramDelivery) => delivery.state === 'sent' || isUnsettled(delivery)

const day = 24 * 60 * 60_000
/** What counts against the limit of a day: all that is out, may be, or is on its way. */
export const sentToday = (state: State) =>
  [...state.instagramDeliveries.values()].filter(
    delivery => delivery.triedAt > Date.now() - day && (isOut(delivery) || delivery.state === 'preparing'),
  )

/** What has become of an article; what was under way is looked up anew. */
export function statusOf({ state, settings }: Service, article: Article) {
  const delivery = deliveryOf(state, article)
  if (delivery && (isUnsettled(delivery) || delivery.state === 'preparing')) settle(state, delivery)
  const version = delivery?.version
  return {
    ...shared(state),
    stale: delivery ? isStale(article, delivery) : false,
    preparationExhausted: delivery?.state === 'retryable' && Boolean(version?.correction),
    state: delivery?.state ?? null,
    previewId: version?.previewId ?? null,
    deliveryId: delivery?.id ?? null,
    generation: delivery ? (version?.correction ? 2 : 1) : null,
    attempts: delivery?.attempts ?? 0,
    mediaId: delivery?.mediaId ?? null,
    verified: delivery?.verified ?? false,
    permalink: delivery?.verified ? permalinkOf(delivery, settings) : null,
    requiresReview: delivery ? isUnsettled(delivery) : false,
    error: delivery?.error ?? null,
    kind: version?.kind,
    mediaType: version?.mediaType,
  }
}

/** What most replies tell. */
export const shared = ({ config }: State) => ({
  runtimeEnabled: config.instagram.runtimeEnabled,
  storiesEnabled: true,
})

/** Whether the article says something else by now. What is out stays as it is. */
export const isStale = (article: Article, { state, version }: InstagramDelivery) =>
  state !== 'sent' && version.source !== sourceOf(article)

/** Stories have no address of their own. */
export function permalinkOf({ id, version }: InstagramDelivery, { hosts, links }: Service['settings']) {
  if (version.kind === 'STORIES') return null
  const folder = version.kind === 'REELS' ? 'reel' : 'p'
  return `${new URL(hosts.instagram || links.instagram).origin}/${folder}/${id.slice(-12)}/`
}

/** One article has been approved and waits to be published. */
export function plantInstagram(state: State) {
  const article = state.articles.get('5')!
  const wish = { kind: 'IMAGE', caption: article.title, isAiGenerated: false } as const
  approve(state, article, makeVersion(state, article, { ...wish, mediaUrls: article.image_urls }))
}
