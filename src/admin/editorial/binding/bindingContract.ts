/*
 * Decides which replies about binding a draft to a topic are believed. Single fields are checked
 * first, then the rules between them: kind of medium against file ending, article against topic,
 * and permission against reason. Both contracts are made for one article id, so a reply about
 * another article fails. The reply to an adoption is also held against the very topic that was
 * chosen, through the same isBoundTo that checks a binding already in place.
 */
import * as v from 'valibot'
import { defineContract, object } from '@/lib/defineContract'

const text = (most: number) => v.pipe(v.string(), v.maxLength(most))
const address = v.nullable(text(1000))
const addresses = v.pipe(v.array(text(1000)), v.maxLength(10))
/**
 * Exactly 64 digits, and lowercase only: the values are compared as strings, so one fingerprint
 * must not have two spellings.
 */
const fingerprint = v.pipe(v.string(), v.regex(/^[\da-f]{64}$/))
/**
 * Exactly one colon, with something on both sides, as in "help:leads". A hyphen or a capital
 * letter is refused.
 */
const topicKey = v.pipe(v.string(), v.regex(/^[a-z\d_]+:[a-z\d_]+$/))
const mediaType = v.picklist(['image', 'video'])

/**
 * The file has to lie directly in the project-editorial folder, under a name of 2 to 61
 * characters: "/uploads/articles/leads.jpg" fails. The default type is filled in before the check
 * compares it with the ending, so an .mp4 without a mediaType counts as "image" and is refused.
 */
const Topic = v.pipe(
  object({
    topicKey,
    revision: fingerprint,
    title: text(250),
    mediaUrl: v.pipe(
      v.string(),
      v.regex(/^\/uploads\/articles\/project-editorial\/[a-z\d][a-z\d-]{1,60}\.(jpg|png|webp|mp4)$/),
    ),
    mediaSha256: fingerprint,
    mediaAlt: text(1000),
    mediaType: v.optional(mediaType, 'image'),
  }),
  v.check(({ mediaUrl, mediaType }) => mediaUrl.endsWith('.mp4') === (mediaType === 'video')),
)
export type EditorialTopic = v.InferOutput<typeof Topic>

/** What is shown of an article here is what gets published: it is read strictly, unlike in the list. */
const articleOf = (id: number) =>
  object({
    id: v.literal(id),
    source_key: v.nullable(text(200)),
    title: text(500),
    content: text(100_000),
    preview_text: v.nullable(text(500)),
    category: v.picklist(['news', 'project']),
    status: v.picklist(['draft', 'published', 'archived']),
    image_url: address,
    image_urls: addresses,
    video_url: v.optional(address, null),
    video_urls: v.optional(addresses, () => []),
  })
/**
 * The type after the defaults: video_url and video_urls are there even when the reply leaves them
 * out, so the checks below need not ask for undefined.
 */
export type BindingArticle = v.InferOutput<ReturnType<typeof articleOf>>

/** An article has either photos or one film here. */
const hasOnly = (kind: 'image' | 'video', article: BindingArticle) =>
  kind === 'image'
    ? !article.video_url && !article.video_urls.length
    : !article.image_url && !article.image_urls.length

/**
 * True only if the source key names this topic at this revision and the topic's file is the sole
 * medium. For "help:leads" the key reads "project:help:leads:" followed by the 64 digits; a newer
 * revision of the same topic does not match.
 */
const isBoundTo = (topic: EditorialTopic, article: BindingArticle) => {
  const { image_url, image_urls, video_url, video_urls } = article
  // The single address and the list for the topic's kind. Both have to name the file, and hasOnly
  // makes sure that the fields of the other kind are empty.
  const [first, all] = topic.mediaType === 'image' ? [image_url, image_urls] : [video_url, video_urls]
  return (
    article.source_key === `project:${topic.topicKey}:${topic.revision}` &&
    hasOnly(topic.mediaType, article) &&
    first === topic.mediaUrl &&
    all.length === 1 &&
    all[0] === first
  )
}

/**
 * The order in the pipe matters: the transform settles currentMediaType before the checks read it.
 * A missing type with an address becomes "image"; a missing one without an address becomes null,
 * and an explicit null stays null. After that, canAdopt has to be true exactly when there is no
 * reason against it, and a yes also needs enabled, a known medium and an article without a source
 * key. Topic keys must be unique, because the bound topic is looked up by its key.
 */
const stateOf = (articleId: number) =>
  v.pipe(
    object({
      articleId: v.literal(articleId),
      /** Material about the project is switched on in the settings. */
      enabled: v.boolean(),
      canAdopt: v.boolean(),
      reason: v.nullable(
        v.picklist([
          'already_bound',
          'not_project_draft',
          'media_unsupported',
          'delivery_active',
          'disabled',
        ]),
      ),
      articleHash: fingerprint,
      boundTopicKey: v.nullable(topicKey),
      currentMediaUrl: address,
      currentMediaType: v.optional(v.nullable(mediaType)),
      topics: v.pipe(
        v.array(Topic),
        v.maxLength(50),
        v.check(topics => new Set(topics.map(({ topicKey }) => topicKey)).size === topics.length),
      ),
      article: articleOf(articleId),
    }),
    v.transform(({ currentMediaType: type, ...state }) => ({
      ...state,
      currentMediaType: type === undefined && state.currentMediaUrl ? 'image' : (type ?? null),
    })),
    v.check(
      ({ canAdopt, enabled, reason, currentMediaType, article }) =>
        canAdopt === (reason === null) &&
        (!canAdopt || (enabled && currentMediaType !== null && article.source_key === null)),
    ),
    v.check(({ currentMediaType: type, currentMediaUrl, article }) => {
      // Without a kind there is nothing to compare. Such a state cannot be a yes, as the check
      // before this one asks for a kind in that case.
      if (!type) return true
      const { image_url, video_url, video_urls } = article
      if (!hasOnly(type, article)) return false
      // Only the main photo has to agree; image_urls may hold further ones before the adoption.
      if (type === 'image') return image_url === currentMediaUrl
      // The list may be empty, where every() is true, or hold just the film that video_url names.
      return (
        video_url === currentMediaUrl && video_urls.length <= 1 && video_urls.every(url => url === video_url)
      )
    }),
    v.check(({ boundTopicKey, topics, article }) => {
      // A null key passes on its own. A key that is not among the topics finds nothing and fails,
      // the same as a topic that the article does not carry.
      const topic = topics.find(({ topicKey }) => topicKey === boundTopicKey)
      return boundTopicKey === null || Boolean(topic && isBoundTo(topic, article))
    }),
  )
/**
 * Taken after the transform, so currentMediaType is a kind or null here and never undefined.
 */
export type EditorialBindingState = v.InferOutput<ReturnType<typeof stateOf>>

/** A draft as it is now, and the topics that there are for it. */
export const bindingStateContract = (articleId: number) =>
  defineContract('ADMIN_EDITORIAL_BINDING_INVALID', stateOf(articleId))

/** What an article has become by its topic. */
export const adoptionContract = (articleId: number, topic: EditorialTopic) =>
  defineContract(
    'ADMIN_EDITORIAL_ADOPTION_INVALID',
    object({
      articleHash: fingerprint,
      article: v.pipe(
        articleOf(articleId),
        v.check(article => isBoundTo(topic, article)),
      ),
    }),
  )
