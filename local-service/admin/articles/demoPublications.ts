/*
 * Brings four demo articles into the publication states that administrators have to deal with. It
 * needs plantArticles to have run, since it picks articles by the ids given there and takes for
 * granted that they exist.
 */
import { ago, days } from '../../demo'
import type { State } from '../../state'
import { settle } from './posts'
import { addReview } from './reviews'

/** An album and a poll that nobody is sure of, an article that is everywhere, and one that is being deleted. */
export function plantPublications(state: State) {
  const [album, everywhere, poll, hidden] = ['1', '2', '3', '8'].map(id => state.articles.get(id)!)

  settle(album!, 'telegram', 'uncertain')
  // plantArticles marked this article as published to Telegram, which an uncertain outcome doesn't
  // bear out.
  album!.published_to_telegram = false
  addReview(state, album!, 'telegram', { part: 2, totalParts: 2, knownIds: [418], expectedIds: 2 })

  for (const network of ['telegram', 'vk', 'max'] as const) settle(everywhere!, network, 'sent')

  settle(poll!, 'vk', 'uncertain')
  poll!.published_to_vk = false
  const pollCreation = { canRecover: true, question: 'Какие значки добавить помощникам?' }
  addReview(state, poll!, 'vk', { pollCreation })

  // Telegram is done but VK still has one post left, so the deletion is pending and findUndeleted
  // refuses the article.
  Object.assign(hidden!, {
    published_to_telegram: true,
    published_to_vk: true,
    deletion_requested_at: ago(1 * days),
    deletion_delivery: {
      telegram: { state: 'complete', confirmed: 1, remaining: 0 },
      vk: { state: 'retryable', confirmed: 0, remaining: 1 },
    },
  })
}
