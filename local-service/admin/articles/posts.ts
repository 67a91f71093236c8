import type { State } from '../../state'
import type { ChannelName, Delivery } from '../channels/channel'
import { addMaxMessage } from '../channels/max'
import type { Article } from './article'
import { addReview } from './reviews'

/** Instagram has ways of its own. */
export type Network = Exclude<ChannelName, 'instagram'>
const networks: Network[] = ['telegram', 'vk', 'max']

const flags = {
  telegram: 'published_to_telegram',
  vk: 'published_to_vk',
  max: 'published_to_max',
} as const

const errors: Partial<Record<Delivery['state'], string>> = {
  retryable: 'CHANNEL_REFUSED',
  uncertain: 'CHANNEL_DID_NOT_ANSWER',
}

/** What is known of an article in a channel. */
export function settle(article: Article, network: Network, state: Delivery['state']) {
  const requires_review = state === 'uncertain'
  article.publication_delivery[network] = { state, requires_review, last_error: errors[state] ?? null }
  if (state === 'sent') article[flags[network]] = true
}

const isOnItsWay = (delivery?: Delivery) =>
  ['pending', 'preparing', 'dispatching'].includes(delivery?.state ?? '')

/**
 * Sends an article to a channel. One that has been asked before gets it again only by force, and never while the post
 * before is still on its way.
 */
export function post(state: State, article: Article, network: Network, isForced: boolean): Delivery['state'] {
  const before = article.publication_delivery[network]
  const isAsked = before ? before.state !== 'cancelled' : article[flags[network]]
  if (isOnItsWay(before) || (isAsked && !isForced)) return before?.state ?? 'sent'

  const channel = state.channels.get(network)!
  const isOpen = channel.connected && (network !== 'max' || state.config.maxPublicationEnabled)
  const outcome = isOpen ? channel.outcome : 'retryable'
  // Whoever doesn't answer may have it all the same.
  if (outcome !== 'retryable') {
    channel.posts.push(article.id)
    if (network === 'max') addMaxMessage(state, article.title)
  }
  settle(article, network, outcome)
  if (outcome === 'uncertain') addReview(state, article, network)
  return outcome
}

/** Takes an article back from the channels, as far as they let it be done; whether none has it any more. */
export function withdraw(state: State, article: Article): boolean {
  for (const network of networks) {
    if (article.deletion_delivery[network]?.state === 'complete') continue
    const known = article.publication_delivery[network]?.state
    const isThere = known ? !['retryable', 'cancelled'].includes(known) : article[flags[network]]
    if (!isThere) {
      delete article.deletion_delivery[network]
      continue
    }
    const { outcome } = state.channels.get(network)!
    const isGone = known !== 'uncertain' && outcome === 'sent'
    article.deletion_delivery[network] = {
      state: isGone ? 'complete' : known === 'uncertain' ? 'review' : 'retryable',
      confirmed: Number(isGone),
      remaining: Number(!isGone),
    }
  }
  const isGone = Object.values(article.deletion_delivery).every(({ state }) => state === 'complete')
  if (isGone) state.articles.delete(String(article.id))
  return isGone
}
