import * as v from 'valibot'
import { defineContract, lenient, object, time, wholeNumber } from '@/lib/defineContract'
import { readReplyContent } from '@/server/api/replies'

export const MOST_ARTICLES = 10
const MOST_FILES = 10

const notBlank = v.pipe(
  v.string(),
  v.check(text => text.trim() !== ''),
)
const address = v.pipe(v.string(), v.maxLength(1000))
const addresses = v.pipe(v.array(v.pipe(notBlank, v.maxLength(1000))), v.maxLength(MOST_FILES))
const category = v.nullish(v.picklist(['news', 'project']))

const Article = object({
  id: v.pipe(v.number(), v.safeInteger(), v.minValue(1)),
  title: v.pipe(notBlank, v.maxLength(500)),
  preview_text: v.nullable(v.pipe(v.string(), v.maxLength(1000))),
  content: v.pipe(v.string(), v.nonEmpty()),
  category,
  image_url: v.nullable(address),
  image_urls: addresses,
  video_url: v.nullable(address),
  video_urls: v.optional(addresses, []),
  video_thumbnail: v.nullable(address),
  published_at: v.nullable(time),
  views_count: v.nullable(wholeNumber),
})

/** All that is published. One article that breaks the rules refuses the whole list. */
export const PublishedArticlesContract = defineContract(
  'HOME_PUBLISHED_ARTICLES_INVALID',
  object({
    success: v.literal(true),
    articles: v.pipe(
      v.array(Article),
      v.maxLength(MOST_ARTICLES),
      v.check(articles => new Set(articles.map(({ id }) => id)).size === articles.length),
    ),
  }),
)
export type PublishedArticle = ReturnType<typeof PublishedArticlesContract.read>['articles'][number]

/** An article that is opened by its address: it needs no more than something to read. */
const Linked = object({
  id: v.number(),
  title: notBlank,
  content: notBlank,
  status: v.optional(v.literal('published')),
  category: lenient(category),
  image_url: lenient(v.string()),
  image_urls: lenient(v.array(v.string())),
  video_url: lenient(v.string()),
  video_urls: lenient(v.array(v.string())),
  video_thumbnail: lenient(v.string()),
  published_at: lenient(v.string()),
})
export type Article = Omit<v.InferOutput<typeof Linked>, 'status'>

const LinkedArticle = defineContract('HOME_LINKED_ARTICLE_INVALID', Linked)
export const readLinkedArticle = (reply: unknown): Article =>
  LinkedArticle.read(readReplyContent(reply, 'article'))

/** Reads the value of `article` in an address such as `/dashboard?article=12`; undefined when it isn't an id. */
export function parseArticleId(value: unknown): number | undefined {
  const id = typeof value === 'string' && /^[1-9]\d{0,9}$/.test(value) ? Number(value) : Infinity
  return id <= 2 ** 31 - 1 ? id : undefined
}
