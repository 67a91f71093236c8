/*
 * Tells a super_admin whether a draft can take a checked topic, and binds it. Both routes go
 * through stateOf, so an adoption is judged by the same values that a read hands out, and any
 * difference ends in 409.
 */
import * as v from 'valibot'
import { find, refusedByCode } from '../../refusal'
import type { Service } from '../../service'
import type { Article } from './article'
import { articleHash, bind, replaceableMedium, sourceKeyOf } from './topic'

const Adoption = v.strictObject({
  topicKey: v.string(),
  expectedRevision: v.string(),
  expectedArticleHash: v.string(),
  expectedMediaUrl: v.nullable(v.string()),
})

/** Drafts about the project, and the checked topics that they can be bound to. */
export function adminTopics({ admin, state }: Service) {
  const editors = admin('super_admin')

  /** Why a draft can't be bound; null when it can. */
  function reasonOf(article: Article) {
    const { source_key, category, status, deletion_requested_at, publication_delivery } = article
    // The first reason that applies wins: a bound article says already_bound even after it is
    // published.
    if (source_key) return 'already_bound'
    if (category !== 'project' || status !== 'draft' || deletion_requested_at) return 'not_project_draft'
    // Any entry counts, even one that was cancelled or refused.
    if (Object.keys(publication_delivery).length) return 'delivery_active'
    if (!replaceableMedium(article)) return 'media_unsupported'
    return state.config.projectEditorialEnabled ? null : 'disabled'
  }

  function stateOf(article: Article) {
    const [medium, reason] = [replaceableMedium(article), reasonOf(article)]
    const topics = [...state.topics.values()]
    // Key and medium both have to fit. If the topic's revision or the article's medium has changed
    // since, no topic is named, though the reason stays already_bound.
    const bound = topics.find(
      topic => sourceKeyOf(topic) === article.source_key && topic.mediaUrl === medium?.mediaUrl,
    )
    return {
      articleId: article.id,
      enabled: state.config.projectEditorialEnabled,
      canAdopt: !reason,
      reason,
      articleHash: articleHash(article),
      boundTopicKey: bound?.topicKey ?? null,
      currentMediaUrl: medium?.mediaUrl ?? null,
      currentMediaType: medium?.mediaType ?? null,
      topics,
      article,
    }
  }

  editors('GET', '/articles/:id/project-editorial', ({ params }) => stateOf(find(state.articles, params.id)))

  editors('POST', '/articles/:id/project-editorial', Adoption, ({ params, input }) => {
    const article = find(state.articles, params.id)
    const topic = state.topics.get(input.topicKey)
    const { canAdopt, articleHash: hash, currentMediaUrl, currentMediaType } = stateOf(article)
    // An unknown topicKey gives no revision to match, so it fails here too. The types are compared
    // because bind overwrites the draft's photo or film.
    const isAsRead =
      topic?.revision === input.expectedRevision &&
      topic.mediaType === currentMediaType &&
      hash === input.expectedArticleHash &&
      currentMediaUrl === input.expectedMediaUrl
    if (!canAdopt || !isAsRead) {
      throw refusedByCode(409, 'PROJECT_EDITORIAL_ADOPTION_CHANGED', 'Черновик или тема изменились')
    }
    bind(article, topic)
    // bind has changed the media fields, so the hash is computed again.
    return { articleHash: articleHash(article), article }
  })
}
