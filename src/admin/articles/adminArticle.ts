import * as v from 'valibot'
import { defineContract, lenient, numeric, object, webAddress } from '@/lib/defineContract'
import { isRecord } from '@/lib/unknown'

/* What the service tells of an article is read with patience: one odd field costs nobody the rest of it. */
const text = v.fallback(v.string(), '')
const textOrNull = v.fallback(v.nullable(v.string()), null)
const texts = v.pipe(
  v.fallback(v.array(v.unknown()), []),
  v.transform(list => list.filter(entry => typeof entry === 'string')),
)
const yes = v.fallback(v.boolean(), false)
const figure = v.fallback(v.number(), 0)

const PublicationDelivery = v.object({
  state: text,
  requires_review: yes,
  last_error: textOrNull,
})
const DeletionDelivery = v.object({ state: text, confirmed: figure, remaining: figure })

/** An article as its authors see it. */
export const AdminArticle = object({
  /** Older rows may have it as a text. */
  id: v.pipe(numeric, v.safeInteger(), v.minValue(1), v.maxValue(2 ** 31 - 1)),
  title: text,
  content: text,
  /** That of project material begins with its marker: `stripProjectMarker` takes it off. */
  preview_text: textOrNull,
  /** Older rows lack it: `articleCategoryOf` tells it of any. */
  category: lenient(v.picklist(['news', 'project'])),
  status: text,
  image_url: textOrNull,
  image_urls: texts,
  video_url: textOrNull,
  video_urls: texts,
  video_thumbnail: text,
  published_to_telegram: yes,
  published_to_vk: yes,
  published_to_max: yes,
  views_count: figure,
  created_at: text,
  author_name: text,
  /** What it was written from, such as a topic of the project. */
  source_key: textOrNull,
  /** Its posts are still being removed: it is hidden, and can't be changed any more. */
  deletion_requested_at: textOrNull,
  publication_delivery: v.fallback(v.record(v.string(), PublicationDelivery), {}),
  deletion_delivery: v.fallback(v.record(v.string(), DeletionDelivery), {}),
})
export type AdminArticle = v.InferOutput<typeof AdminArticle>
export type PublicationDelivery = v.InferOutput<typeof PublicationDelivery>

/** What another dialog changes about an article. */
export type ArticlePatch = Pick<AdminArticle, 'id'> & Partial<AdminArticle>

/** A page of the list; rows without an id are left out. */
export const ArticlePageContract = defineContract(
  'ADMIN_ARTICLES_INVALID',
  object({
    articles: v.pipe(
      v.array(v.unknown()),
      v.transform(rows =>
        rows.flatMap(row => {
          const { success, output } = v.safeParse(AdminArticle, row)
          return success ? [output] : []
        }),
      ),
    ),
    total: lenient(v.pipe(v.number(), v.safeInteger(), v.minValue(0))),
  }),
)

/** What comes back after a change. */
export const ArticleReplyContract = defineContract('ADMIN_ARTICLE_INVALID', object({ article: AdminArticle }))

const known = lenient(v.string())
const Connections = v.object({
  telegram: lenient(
    v.object({
      connected: yes,
      bot: lenient(v.object({ username: known })),
      channel: lenient(
        v.object({ title: known, botPermissions: lenient(v.record(v.string(), v.unknown())) }),
      ),
    }),
  ),
  vk: lenient(
    v.object({
      connected: yes,
      group: lenient(v.object({ name: known })),
      userAuthorization: lenient(
        v.object({ mode: known, connected: yes, needsReauth: yes, scopes: lenient(v.array(v.unknown())) }),
      ),
    }),
  ),
  max: lenient(
    v.object({
      configured: yes,
      connected: yes,
      enabled: yes,
      dailyLimit: figure,
      bot: lenient(v.object({ name: known })),
      channel: lenient(v.object({ title: known, participants: lenient(v.number()) })),
      channelUrl: lenient(webAddress),
      /* Rights, each granted by any value. */
      canWrite: v.optional(v.unknown()),
      canEdit: v.optional(v.unknown()),
      canPin: v.optional(v.unknown()),
    }),
  ),
  website: lenient(v.object({ connected: yes, publishedCount: figure })),
})

/** Whether the channels that articles go to can be reached; what isn't known of them is missing. */
export const ArticleConnections = defineContract(
  'ADMIN_ARTICLE_CONNECTIONS_INVALID',
  object({ connections: v.pipe(v.custom<v.InferInput<typeof Connections>>(isRecord), Connections) }),
)
export type ArticleConnections = v.InferOutput<typeof Connections>
